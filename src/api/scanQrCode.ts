import { is } from '@/utils/loose'
import { ask, jsbridge, succeeded } from './jsbridge'

/** What the phone reads in a QR code; nothing when it has read none. Some phones answer `code` for `status`. */
export async function scanQrCode(params: { nativeUrl?: number; type?: string }) {
  const reply = await ask(jsbridge.ScanQrCode, params)
  return succeeded(reply) || is(reply?.code, 0) ? reply?.data : undefined
}
