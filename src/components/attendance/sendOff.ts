import { showToast } from 'vant'
import type { ApiReply } from '@/api/request'
import { tellFailure } from '@/api/tellFailure'
import { askReversed } from '@/components/sheets/question'
import { hoursSince } from './clockIn'

export const DIGGER_LOSS = '强制下班可能会丢失装车单和考勤记录等其他数据'

export const sendOffWording = { fields: [], fallback: '强制下班失败', lost: '强制下班失败' }

interface SendOff {
  /** When the shift began. */
  since?: string
  /** The warning about what may be lost. */
  loss: string
  send: () => Promise<ApiReply>
  reload: () => unknown
}

/** Asks the boss to confirm, and ends the driver's shift for him. A failure too uncovers the page, which is read again. */
export const askSendOff = ({ since, loss, send, reload }: SendOff) =>
  askReversed({
    title: '强制下班提示',
    text: ['司机已上班 ', { text: `${hoursSince(since)}小时`, colour: 'warn' }],
    note: loss,
    confirmText: '强制下班',
    reload,
    async action() {
      const reply = await send().catch((failure) => failure)
      if (reply.status === 0) showToast('强制下班成功')
      else tellFailure(reply, sendOffWording)
    },
  })
