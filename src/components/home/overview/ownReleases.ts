/*
 * Asks the admin store for the four labelled counts, renaming the bounds of the period; an answer
 * without data gives four undefined counts.
 */
import { useAdminStore } from '@/store/admin'
import type { Overview } from './overview'

export const ownReleases: Overview = {
  title: '我的数据',
  labels: { total: '放行工单', assign: '渣土场工单', zidao: '自倒工单', abnormal: '异常工单' },
  async count({ start: startDate, end: endDate, ...query }) {
    const { data } = await useAdminStore().Admin_MyOrderCount({ ...query, startDate, endDate })
    const { total, assign, zidao, abnormal } = data ?? {}
    return { total, assign, zidao, abnormal }
  },
}
