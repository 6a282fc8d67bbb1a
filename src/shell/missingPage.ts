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

/** While nothing is open, nothing is lost by loading the whole app again. */
const startAgain = async (path: string) =>
  (await serverAnswers()) ? reopen(path) : showToast('网络信号差，请检查!')

/** The page that the user has asked for once more. */
let retried = ''

/** A page that fails again although the server is there has gone with a new deployment. */
async function offerWayOn(router: Router, path: string) {
  const isGone = retried === path && (await serverAnswers())
  retried = path
  await showConfirmDialog({
    title: '提示',
    message: isGone
      ? '应用已更新，重新打开后才能使用此页面。未放行的工单不会保留。'
      : '页面加载失败，请检查网络',
    confirmButtonText: isGone ? '重新打开' : '重试',
    confirmButtonColor: isGone ? 'var(--bad)' : undefined,
  })
  if (isGone) reopen(path)
  else await router.push(path)
}

/** The file of a page is out of reach. The current page, and the order in hand, stay. */
export function reportMissingPage(router: Router, path: string) {
  stay(router)
  if (router.currentRoute.value.name) offerWayOn(router, path).catch(() => {})
  else obstacle.value = { text: '页面加载失败，请检查网络', button: '重试', act: () => void startAgain(path) }
}
