import { showToast } from 'vant'
import type { ApiReply } from '@/api/request'
import { askReversed } from '@/components/sheets/question'
import { hoursSince } from './clockIn'

export const DIGGER_LOSS = '强制下班可能会丢失装车单和考勤记录等其他数据'

interface SendOff {
  /** When the shift began. */
  since?: string
  /** The warning about what may be lost. */
  loss: string
  send: () => Promise<ApiReply>
  onEnded: () => unknown
}

/** Asks the boss to confirm, ends the driver's shift for him, and shows the outcome. */
export const askSendOff = ({ since, loss, send, onEnded }: SendOff) =>
  askReversed({
    title: '强制下班提示',
    text: ['司机已上班 ', { text: `${hoursSince(since)}小时`, colour: 'warn' }],
    note: loss,
    confirmText: '强制下班',
    async action() {
      const hasEnded = (await send().catch(() => null))?.status === 0
      showToast(hasEnded ? '强制下班成功' : '强制下班失败')
      if (hasEnded) onEnded()
    },
  })
