/*
 * Describes the site boss's overview card: its labels and how its four figures are fetched.
 */
import type { Overview } from '@/components/home/overview/overview'
import { useSiteBossStore } from '@/store/siteBoss'
import { toNumber } from '@/utils/loose'

export const siteOverview: Overview = {
  title: '数据概览',
  labels: { project_total: '开工项目(个)', total: '已完成(车)', assign: '渣土场(车)', zidao: '自倒(车)' },
  async count({ start: startTime, end: endTime, ...query }) {
    const { data } = await useSiteBossStore().AC_bossOrderCount({ ...query, startTime, endTime })
    // The server sends no such figure, so it is worked out: 12 less 5 gives 7.
    return { ...data, zidao: toNumber(data?.total, 0) - toNumber(data?.assign, 0) }
  },
}
