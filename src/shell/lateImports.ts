async function fetchWhole(file: string) {
  const response = await fetch(file)
  if (!response.ok) throw new Error(`Can't load ${file}`)
  await response.blob()
}

/** Browsers may cache a failed `import()` until a reload, so it is made only after its files are fetched. */
function lateImport<Module>(name: string, load: () => Promise<Module>) {
  let loading: Promise<Module> | undefined
  return () =>
    (loading ??= Promise.all((window.lateFiles?.[name] ?? []).map(fetchWhole))
      .then(load)
      .catch((error: unknown) => {
        loading = undefined
        throw error
      }))
}

export const importPageTable = lateImport('pageTable', () => import('./pageTable'))

/** What a build puts in the place of a route's `import()`. */
export const loadPage = async (row: number) => (await importPageTable()).default[row]()

const importRoleWork = lateImport('roleWork', () => import('./roleWork'))
export type RoleWork = Awaited<ReturnType<typeof importRoleWork>>

let arrive: (work: RoleWork) => void
const roleWork = new Promise<RoleWork>((resolve) => (arrive = resolve))

/** Runs `call` once the lazily loaded `roleWork` module is there; earlier calls wait, in order. */
export const withRoleWork = (call: (work: RoleWork) => unknown) => void roleWork.then(call)

/** Loads the `roleWork` module, and retries until it succeeds. */
export function fetchRoleWork() {
  importRoleWork().then(arrive, () => setTimeout(fetchRoleWork, 2000))
}
