import { onActivated, onUnmounted } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { getPlatform } from '@/utils/page'

/** Tells an Android phone that its back key belongs to the page. */
export function useNativeBack() {
  if (getPlatform() !== 'Android') return
  onActivated(() => jsbridge.isBack({ flag: true }))
  onUnmounted(() => jsbridge.isBack({ flag: false }))
}
