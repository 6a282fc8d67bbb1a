/** The page shown now, for the few rules of the stores that depend on it. The shell keeps it up to date. */
export const currentRoute = { name: '', path: '' }
