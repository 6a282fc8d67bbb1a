import { showNotify } from 'vant'
import { jsbridge } from '@/api/jsbridge'

/** Said aloud and shown: the driver's eyes may be on the bucket. */
export function announceLoading(type: 'success' | 'danger', spoken: string, shown = spoken) {
  jsbridge.speak({ speakContent: spoken })
  showNotify({ type, message: shown })
}
