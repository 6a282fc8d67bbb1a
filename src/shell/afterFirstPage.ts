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

/** Loads what the first page doesn't need, but the gate must have before the network is lost. */
export function afterFirstPage() {
  // Preloads the icon font, which the browser would otherwise fetch only when the first icon shows.
  document.fonts.load('1em vant-icon').catch(() => {})
  fetchRoleWork()
  setTimeout(fetchPages, 300)
}
