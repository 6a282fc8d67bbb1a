/*
 * Hands an exported file to the native app and reports failures as toasts. A file or app version
 * that cannot work is turned down before the bridge is called.
 */
import { showToast } from 'vant'
import { ref } from 'vue'
import type { ExportRecord } from '@/api/endpoints/common'
import { ask, jsbridge } from '@/api/jsbridge'
import { usePage } from '@/composables/usePage'
import { is, toNumber, type Id } from '@/utils/loose'

const LAST_VERSION_WITHOUT_FILES = 177
const tooOld = '当前版本不支持，请下载最新版本'

/** Gives an exported file to the native app, which shares it. One at a time. */
export function useFileSharing() {
  const page = usePage()
  const busyWith = ref<Id>()
  page.onShown(() => (busyWith.value = undefined))

  async function handOver({ id, file }: ExportRecord) {
    if (!file) return showToast('下载失败请重试')
    // An unknown version counts as infinitely new, so the attempt is made and the reply decides.
    if (toNumber(window.appInfo?.version, Infinity) <= LAST_VERSION_WITHOUT_FILES) return showToast(tooOld)
    const isHere = page.visit()
    busyWith.value = id
    const reply = await ask(jsbridge.sendFileToWX, {
      title: file.slice(file.lastIndexOf('/') + 1),
      description: '工地数据导出',
      fileExtension: '.xlsx',
      fileData: `/${file}`,
    })
    // A reply that comes after the visit has ended leaves the mark alone, which may by then belong
    // to another file.
    if (isHere()) busyWith.value = undefined
    if (!reply || is(reply.status, -1)) showToast(tooOld)
    else if (is(reply.status, 1)) showToast('下载失败请重试')
  }

  return { busyWith, handOver }
}
