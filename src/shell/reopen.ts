/** Loads the whole app anew, at a page. */
export function reopen(path: string) {
  window.history.replaceState(null, '', `#${path}`)
  window.location.reload()
}
