export type RoleWork = typeof import('./roleWork')

let arrive: (work: RoleWork) => void
const roleWork = new Promise<RoleWork>((resolve) => (arrive = resolve))

/** Runs `call` once the lazily loaded `roleWork` module is there; earlier calls wait, in order. */
export const withRoleWork = (call: (work: RoleWork) => unknown) => void roleWork.then(call)

/** Fetches a file for the `import()` that needs it. */
const preload = (href: string): Promise<unknown> =>
  new Promise((onload, onerror) => {
    const as = href.endsWith('.css') ? 'style' : 'script'
    const link = document.createElement('link')
    document.head.append(Object.assign(link, { rel: 'preload', as, crossOrigin: '', href, onload, onerror }))
  })

/** Unlike a second preload, it really asks again for a file that has failed. */
async function fetchWhole(href: string) {
  const response = await fetch(href)
  if (!response.ok) throw new Error(`Can't load ${href}`)
  await response.blob()
}

const [largest, ...others] = window.roleWorkFiles ?? []
let begun: Promise<unknown> | undefined

/** Has the largest file come while the first page is being drawn: nothing else needs the network then. */
export function beginRoleWork() {
  if (!largest) return
  begun = preload(largest)
  begun.catch(() => {})
}

/** Loads the `roleWork` module, and retries until it succeeds. */
export async function fetchRoleWork(get = preload) {
  const first = begun ?? (largest && get(largest))
  begun = undefined
  try {
    // Browsers may cache a failed `import()` until a reload, so it is made only after its files are there.
    await Promise.all([first, ...others.map(get)])
    arrive(await import('./roleWork'))
  } catch {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    await fetchRoleWork(fetchWhole)
  }
}
