/** Reloads the whole app, at the given page. */
export function reopen(path: string) {
  window.history.replaceState(null, '', `#${path}`)
  window.location.reload()
}
