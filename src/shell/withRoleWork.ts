import { sleep } from '@/utils/time'

export type RoleWork = typeof import('./roleWork')

let arrive: (work: RoleWork) => void
const roleWork = new Promise<RoleWork>((resolve) => (arrive = resolve))

/** Runs `call` once the lazily loaded `roleWork` module is there; earlier calls wait, in order. */
export const withRoleWork = (call: (work: RoleWork) => unknown) => void roleWork.then(call)

/** Fetches a file for the `import()` that needs it. Not as a script: one that fails would spoil that `import()` too. */
const preload = (href: string): Promise<unknown> =>
  new Promise((onload, onerror) => {
    const hint = { rel: 'preload', as: 'fetch', crossOrigin: '', fetchPriority: 'low', href, onload, onerror }
    document.head.append(Object.assign(document.createElement('link'), hint))
  })

/** A second preload would never ask again for a file that has failed. */
async function fetchWhole(href: string) {
  const response = await fetch(href)
  if (!response.ok) throw new Error(`Can't load ${href}`)
  await response.blob()
}

const files = window.roleWorkFiles ?? []
let begun: Promise<unknown> | undefined

/** Has the files come while the first page is being drawn: nothing else needs the network then. */
export function beginRoleWork() {
  const isComing = (href: string) => document.querySelector(`link[href="${href}"]`)
  begun = Promise.all(files.filter((file) => !isComing(file)).map(preload))
  begun.catch(() => {})
}

/** Loads the `roleWork` module, and retries until it succeeds. */
export async function fetchRoleWork() {
  try {
    // Browsers may cache a failed `import()` until a reload, so it is made only after its files are there.
    await (begun ?? Promise.all(files.map(fetchWhole)))
    arrive(await import('./roleWork'))
  } catch {
    begun = undefined
    await sleep(2000)
    await fetchRoleWork()
  }
}
