import { reactive } from 'vue'

/** The page shown now, for the few things outside of pages that depend on it. The shell keeps it up to date. */
export const currentRoute = reactive({ name: '', path: '' })
