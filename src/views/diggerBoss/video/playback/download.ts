import { showNotify, showToast } from 'vant'
import { ref } from 'vue'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { is } from '@/utils/loose'
import type { Recording } from './recordings'

/** Shared state: the native app saves one file at a time, and goes on after the list is left. */
export const downloadLoading = ref(false)

export async function download({ name, address }: Recording) {
  if (!name || downloadLoading.value) return
  if (!window.trv_app) return void showToast('请在APP中操作')
  downloadLoading.value = true
  const file = { fileData: address, title: name, description: '' }
  const reply = await ask(jsbridge.sendFile, file).catch(() => null)
  downloadLoading.value = false
  if (succeeded(reply)) showNotify({ type: 'success', message: '下载成功' })
  else if (is(reply?.status, -1)) showToast('请更新到APP最新版本再操作')
  else showNotify({ type: 'warning', message: '下载失败' })
}
