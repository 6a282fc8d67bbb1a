import { onActivated, onUnmounted } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { getPlatform } from '@/utils/page'

/** Tells an Android phone that the page handles the back key itself. */
export function useNativeBack() {
  if (getPlatform() !== 'Android') return
  onActivated(() => jsbridge.isBack({ flag: true }))
  onUnmounted(() => jsbridge.isBack({ flag: false }))
}
