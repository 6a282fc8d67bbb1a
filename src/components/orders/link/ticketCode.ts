import { showToast } from 'vant'
import { scanQrCode } from '@/api/scanQrCode'

/** The order number in the QR code of a ticket, as it stands there: in `o`, or else under its long name. */
export function orderNumberOf(code: string, longName = 'orderSn') {
  const valueOf = (name: string) => new RegExp(`[?&]${name}=([^&]*)`, 'i').exec(code)?.[1]
  return valueOf('o') || valueOf(longName) || ''
}

/** A sample order number for browsers, which have no scanner. */
const sampleNumber = '202401010001'

/** The phone reads a site's ticket: its number, which may be empty. Nothing when it has read no ticket. */
export async function scanTicket() {
  if (!window.trv_app) return sampleNumber
  const code = await scanQrCode({ nativeUrl: 0 })
  if (!code) return
  const { content, serialNumber } = code
  if (!content) return String(serialNumber ?? '')
  if (/o=|orderSn=/.test(content)) return orderNumberOf(content)
  showToast('无效二维码')
}
