import { showConfirmDialog, showToast } from 'vant'
import type { Router } from 'vue-router'
import { stay } from './guards'
import { obstacle } from './obstacle'
import { reopen } from './reopen'

const serverAnswers = () =>
  fetch(window.location.pathname, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )

/** When even the first page has failed, reloading the whole app loses nothing. */
const startAgain = async (path: string) =>
  (await serverAnswers()) ? reopen(path) : showToast('网络信号差，请检查!')

/** The path that the user has already retried. */
let retried = ''

/**
 * Offers a retry. If that fails too while the server answers, only a reload helps: a deployment has removed
 * the chunk, or an older browser never asks for it again.
 */
async function offerWayOn(router: Router, path: string) {
  const needsReload = retried === path && (await serverAnswers())
  retried = path
  await showConfirmDialog({
    title: '提示',
    message: needsReload
      ? '此页面仍无法加载，请重新打开应用。未放行的工单不会保留。'
      : '页面加载失败，请检查网络',
    confirmButtonText: needsReload ? '重新打开' : '重试',
    confirmButtonColor: needsReload ? 'var(--bad)' : undefined,
  })
  if (needsReload) reopen(path)
  else await router.push(path)
}

/** Handles a page whose chunk can't be loaded. The current page and its unsent order stay. */
export function reportMissingPage(router: Router, path: string) {
  stay(router)
  if (router.currentRoute.value.name) offerWayOn(router, path).catch(() => {})
  else obstacle.value = { text: '页面加载失败，请检查网络', button: '重试', act: () => void startAgain(path) }
}
