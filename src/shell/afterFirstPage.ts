import { watch, watchEffect } from 'vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { excavatorPages, gatePages, yardPages } from './gatePages'
import { routes } from './router'
import { fetchRoleWork, withRoleWork } from './withRoleWork'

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
}

/** Finishes what was left undone when the app was killed, once somebody is signed in. */
function finishWork() {
  const user = useUserStore()
  const finish = (id: number) => id && withRoleWork((work) => work.finishExitPhotos())
  watch(() => user.info.id, finish, { immediate: true })
}

/** Loads what the first page doesn't need, but the gate must have before the network is lost. */
export function afterFirstPage() {
  // Preloads the icon font, which the browser would otherwise fetch only when the first icon shows.
  document.fonts.load('1em vant-icon').catch(() => {})
  finishWork()
  // The role work comes with what all pages share.
  void fetchRoleWork().then(fetchPages)
}
