import { gatePages } from './gatePages'
import { fetchRoleWork, importPageTable } from './lateImports'
import { routes } from './router'

function fetchPages() {
  for (const { name, load } of routes) if (gatePages.includes(name)) load?.().catch(() => {})
  importPageTable().catch(() => {})
}

/** What the first page can do without, and the gate needs before the network is lost. */
export function afterFirstPage() {
  // Else the browser would ask for it only when the first icon shows.
  document.fonts.load('1em vant-icon').catch(() => {})
  fetchRoleWork()
  setTimeout(fetchPages, 300)
}
