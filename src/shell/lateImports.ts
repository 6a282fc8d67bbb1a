async function fetchWhole(file: string) {
  const response = await fetch(file)
  if (!response.ok) throw new Error(`Can't load ${file}`)
  await response.blob()
}

/** A browser may remember a failed `import()` until the next start, so it is made only once its files are here. */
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

/** Until it is here, calls wait in their order. */
export const withRoleWork = (call: (work: RoleWork) => unknown) => void roleWork.then(call)

/** Tries until it succeeds. */
export function fetchRoleWork() {
  importRoleWork().then(arrive, () => setTimeout(fetchRoleWork, 2000))
}
