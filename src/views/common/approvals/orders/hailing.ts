/*
 * Turns an application between a site boss and a fleet boss into the content of its card and its
 * status text. Who asked, read from `from`, and the viewer's role together choose the wording.
 */
import type { HailingApplication } from '@/api/endpoints/carHailing'
import { is } from '@/utils/loose'
import { Role } from '@/utils/roles'
import type { Card } from '../cards/card'
import { stateLabel } from '../cards/stateLabel'

/** The site boss has invited the fleet boss; else the fleet boss has applied. */
export const isInvitation = ({ from }: HailingApplication) => is(from, 1)

export function describeHailing(application: HailingApplication, selectedRole: number): Card {
  const { status, user_related, main_related, update_time, create_time, carCount } = application
  const isSiteBoss = selectedRole === Role.siteBoss
  const ended = is(status, -1)
  const other = isSiteBoss ? user_related : main_related?.user_related
  const words = isSiteBoss
    ? { title: '泥头车老板', ended: '被您移出订单', applied: '申请接单' }
    : { title: '工地老板', ended: '已和您解除合作', applied: '的用车订单' }
  const wish = isInvitation(application) ? '的合作邀请' : words.applied
  // An invitation shows its truck count only at status 3, an application at every status but -1.
  const counts = isInvitation(application) ? is(status, 3) : !ended
  return {
    head: [words.title, { text: other?.username || '-', colour: 'main' }, ended ? words.ended : wish],
    person: other,
    facts: [
      ['订单标题：', main_related?.title],
      ended ? ['解除时间：', update_time] : ['申请时间：', create_time],
      ...(counts ? [['申请车数：', carCount] as [string, unknown]] : []),
    ],
  }
}

/** The status text that replaces the buttons; undefined for the side that has to decide. */
export function hailingLabel(application: HailingApplication, role: number) {
  const { status, type, order } = application
  // An empty text, not undefined, so an ended application never looks as if it waits for a
  // decision.
  if (is(status, -1)) return ''
  const decider = isInvitation(application) ? Role.carBoss : Role.siteBoss
  // Status 2 alone still waits. With type 1 and an order at -1 it has expired, and then even the
  // decider reads so.
  const expired = is(status, 2) && is(type, 1) && is(order?.status, -1)
  return expired ? '已失效' : stateLabel('hailing', status, role === decider)
}
