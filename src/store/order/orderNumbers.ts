/*
 * Holds one order number per site in the store and in localStorage, so that a truck can be
 * released under it later. Fetching, setting and clearing all end in keep, which writes the number
 * and its time together.
 */
import dayjs from 'dayjs'
import { orderApi } from '@/api/endpoints/order'
import { parseJson } from '@/utils/json'
import { SITE_ORDER_SN } from '@/utils/local_key'
import type { Id } from '@/utils/loose'
import { diffFromNow } from './orderTimes'

/** Part of the order store: order numbers fetched in advance, for releases without a network. */
export const orderNumbersState = () => ({
  /** Site id → number; site id + "_time" → when it was fetched. */
  snList: { ...parseJson<Record<string, string>>(localStorage.getItem(SITE_ORDER_SN), {}) },
})

type Numbers = ReturnType<typeof orderNumbersState>

function keep(numbers: Numbers, projectId: Id, orderSn: string, time: string) {
  numbers.snList = { ...numbers.snList, [projectId]: orderSn, [`${projectId}_time`]: time }
  localStorage.setItem(SITE_ORDER_SN, JSON.stringify(numbers.snList))
}

function setNumber(this: Numbers, { projectId, orderSn }: { projectId: Id; orderSn?: string | null }) {
  keep(this, projectId, orderSn ?? '', dayjs().format('YYYY/MM/DD HH:mm:ss'))
}

export const orderNumbersActions = {
  MU_Site_setGenSn: setNumber,
  // Clears the number only if it is still the one held: when A2 has replaced A1, deleting A1
  // leaves A2 alone.
  MU_Site_delSn(this: Numbers, { projectId, orderSn }: { projectId: Id; orderSn: string }) {
    if (this.snList[projectId] === orderSn) keep(this, projectId, '', '')
  },
  async AC_Site_genOrderSn(this: Numbers, { projectId }: { projectId: Id }) {
    const time = this.snList[`${projectId}_time`]
    // Whole days count: 6 days and 23 hours is 6, so the number is kept, and nothing is returned;
    // from 7 days on a new one is fetched.
    if (this.snList[projectId] && time && diffFromNow(time, 'day') < 7) return
    const reply = await orderApi.genOrderSn({ projectId })
    // The reply itself is thrown, before anything is stored, so an old number stays as it was.
    if (reply.status !== 0) throw reply
    setNumber.call(this, { projectId, orderSn: reply.data })
    return reply.data
  },
}
