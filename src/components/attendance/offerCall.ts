import { showToast } from 'vant'
import { jsbridge } from '@/api/jsbridge'
import { askQuestion } from '@/components/sheets/question'
import type { Id } from '@/utils/loose'

/** Offers to phone the person who is already working this truck or machine. */
export async function offerCall(
  { username, mobile }: { username?: string; mobile?: Id },
  who: string,
  what: string,
) {
  const wantsToCall = await askQuestion({
    title: '上班提示',
    text: [who, { text: username ?? '', colour: 'main' }, `正在驾驶该${what}\n如要换班，请拨打电话联系对方`],
    confirmText: '拨打电话',
    calls: true,
  })
  if (!wantsToCall) return
  if (!window.trv_app) showToast('请在手机上操作')
  else if (mobile) jsbridge.call({ mobile: String(mobile) })
}
