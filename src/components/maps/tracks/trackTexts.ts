import { failureText, isLostNetwork } from '@/utils/failure'
import { is, type Id } from '@/utils/loose'

/** A reply without a track, or a transport error. */
interface Failure {
  status?: Id
  errmsg?: string
  message?: string
  data?: { status?: Id } | null
  thirdStatus?: Id
  trail_switch?: Id
}

const NOT_FOUND = '因第三方原因，未查到该车辆信息'
const EXPIRED = '令牌失效，请重新查询'

const read = (failure: unknown) => (failure ?? {}) as Failure

/** The outside track service has reported a problem. */
const isFromService = (failure: unknown) => is(read(failure).status, -5)

const isExpired = (failure: unknown) => isFromService(failure) && is(read(failure).data?.status, 1016)

/** What a card shows in place of its track. With `again` the link "重新查询" follows the text. */
export function inlineFailure(failure: unknown): { text: string; again?: true } {
  const { errmsg, data, thirdStatus, trail_switch } = read(failure)
  if (isLostNetwork(failure)) return { text: failureText(failure), again: true }
  if (!is(trail_switch, 1)) return { text: errmsg || NOT_FOUND }
  if (!isFromService(failure)) return { text: NOT_FOUND }
  if (is(data?.status, 1006)) return { text: '无轨迹' }
  if (is(data?.status, -6)) return { text: errmsg || '您所在地区暂无查询服务' }
  if (is(thirdStatus, -7)) return { text: errmsg || NOT_FOUND }
  return { text: '轨迹有更新，请', again: true }
}

export const NOT_LEFT = '车辆尚未出场'

export const NO_POSITION = '暂无车辆实时位置'

export const liveFailure = (failure: unknown) =>
  isFromService(failure) ? NO_POSITION : failureText(failure, { fields: ['errmsg', 'message'] })

export const rangeFailure = (failure: unknown) =>
  isExpired(failure) ? EXPIRED : failureText(failure, '查询失败，请重试')

export function buttonFailure(failure: unknown) {
  if (isExpired(failure)) return EXPIRED
  return read(failure).errmsg === '无结果' ? '无轨迹' : failureText(failure, '网络信号差，请检查!')
}

/** Why a range can't be asked for; seconds don't count. */
export function rangeRefusal(start: string, end: string) {
  const [from, to] = [start.slice(0, 16), end.slice(0, 16)]
  if (from > to) return '结束时间不能早于开始时间'
  if (from === to) return '开始时间和结束时间不能相同'
}
