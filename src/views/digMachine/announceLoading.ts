import { showNotify } from 'vant'
import { jsbridge } from '@/api/jsbridge'

/** Spoken as well as shown, because the driver may be watching the bucket. */
export function announceLoading(type: 'success' | 'danger', spoken: string, shown = spoken) {
  jsbridge.speak({ speakContent: spoken })
  showNotify({ type, message: shown })
}
