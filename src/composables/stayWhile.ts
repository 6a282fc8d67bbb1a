import { showToast } from 'vant'
import type { Ref } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { isAsking } from './useCreation'

/** Keeps the user on the page while it sends: so the answer finds the truck or the form that it belongs to. */
export const stayWhile = (sending: Ref<boolean>) =>
  onBeforeRouteLeave(() => {
    if (!sending.value || isAsking.value) return
    showToast('提交中，请稍候（最多20秒）')
    return false
  })
