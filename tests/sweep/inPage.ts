import type { App } from 'vue'
import type { Router } from 'vue-router'
import type { Network } from './faults'

// These functions run in the page: they can use nothing around them.

declare global {
  interface Window {
    /** Fires at once the page's timers of a second or less. */
    hurry(): void
    /** Set by `takeRouter`. */
    sweptRouter: Router
    /** The path of the page that is swept, once the router has come to it. */
    reached?: string
  }
}

export function installHurry() {
  const { setTimeout, clearTimeout } = window as Window
  const soon = new Map<number | undefined, () => void>()

  function cancel(id?: number) {
    soon.delete(id)
    clearTimeout(id)
  }
  function start(action: (...args: unknown[]) => void, delay = 0, ...args: unknown[]) {
    const run = () => {
      cancel(id)
      action(...args)
    }
    const id = setTimeout(run, delay)
    if (delay <= 1000) soon.set(id, run)
    return id
  }
  const hurry = () => soon.forEach((_run, id) => queueMicrotask(() => soon.get(id)?.()))
  Object.assign(window, { setTimeout: start, clearTimeout: cancel, hurry })
}

export function store(keys: Record<string, unknown>) {
  for (const [key, value] of Object.entries(keys))
    localStorage.setItem(key, typeof value === 'string' ? value : JSON.stringify(value))
}

/** Also gives it a blank page at `path`. */
export function takeRouter(path: string) {
  const root = document.querySelector<Element & { __vue_app__: App }>('#app')!
  window.sweptRouter = root.__vue_app__.config.globalProperties.$router
  window.sweptRouter.addRoute({ path, name: path, meta: { title: path }, component: { render: () => null } })
}

export async function navigate(address: string) {
  // Closes the dialogs of the page before, like a step back.
  dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
  await window.sweptRouter.push(address)
}

export function changeNetworkAt({ path, network }: { path: string; network: Network }) {
  window.reached = undefined
  const stop = window.sweptRouter.beforeResolve(async (to) => {
    if (to.path !== path) return
    stop()
    await fetch('/sim/control/phone', { method: 'POST', body: JSON.stringify({ network }) })
    window.reached = path
  })
}
