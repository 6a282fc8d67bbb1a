export type RoleWork = typeof import('./roleWork')

let arrive: (work: RoleWork) => void
const roleWork = new Promise<RoleWork>((resolve) => (arrive = resolve))

/** Runs `call` once the lazily loaded `roleWork` module is there; earlier calls wait, in order. */
export const withRoleWork = (call: (work: RoleWork) => unknown) => void roleWork.then(call)

async function fetchWhole(file: string) {
  const response = await fetch(file)
  if (!response.ok) throw new Error(`Can't load ${file}`)
  await response.blob()
}

/** Loads the `roleWork` module, and retries until it succeeds. */
export async function fetchRoleWork() {
  try {
    // Browsers may cache a failed `import()` until a reload, so it is made only after its files are there.
    await Promise.all((window.roleWorkFiles ?? []).map(fetchWhole))
    arrive(await import('./roleWork'))
  } catch {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    await fetchRoleWork()
  }
}
