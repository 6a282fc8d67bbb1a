import { watchEffect } from 'vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { excavatorPages, gatePages, yardPages } from './gatePages'
import { fetchRoleWork, importPageTable } from './lateImports'
import { routes } from './router'

function fetchNamed(names: string[]) {
  for (const { name, load } of routes) if (names.includes(name)) load().catch(() => {})
}

function fetchPages() {
  const user = useUserStore()
  watchEffect(() => {
    if (user.actsAs(Role.siteAdmin, Role.driver)) fetchNamed(gatePages)
    if (user.actsAs(Role.diggerDriver)) fetchNamed(excavatorPages)
    if (user.actsAs(Role.wareAdmin)) fetchNamed(yardPages)
  })
  importPageTable().catch(() => {})
}

/** What the first page can do without, and the gate needs before the network is lost. */
export function afterFirstPage() {
  // Else the browser would ask for it only when the first icon shows.
  document.fonts.load('1em vant-icon').catch(() => {})
  fetchRoleWork()
  setTimeout(fetchPages, 300)
}
