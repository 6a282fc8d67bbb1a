import type { StoredSiteConfig } from '@/api/endpoints/project'
import type { Id } from '@/utils/loose'

/** The numbers by which a release is marked as abnormal. */
export const abnormalLimits = [
  {
    key: 'timein',
    title: '异常放行时间配置',
    unit: '分钟',
    min: 5,
    max: 30,
    tip: '注：同一车牌在该自定义时间范围内重复放行会提醒异常，只支持正整数，范围5-30（默认30分钟）',
  },
  {
    key: 'searchTime',
    title: '默认轨迹查询时间',
    unit: '小时',
    min: 1,
    max: 5,
    tip: '注：查看工单中车辆轨迹的默认时间；只支持正整数，范围1-5（默认2小时）',
  },
  {
    key: 'abnormalDistance',
    title: '默认轨迹异常距离',
    unit: '公里',
    min: 5,
    max: 50,
    tip: '注：在默认轨迹查询时间基础上设定的距离，工单对应泥头车轨迹低于该距离时会提醒异常，更新配置后不影响之前的异常原因；只支持正整数，范围5-50（默认10公里）',
  },
] as const

type Limits = Record<(typeof abnormalLimits)[number]['key'], Id>

export const limitsOf = ({ in_out, track }: StoredSiteConfig): Limits => ({
  timein: in_out?.timein ?? 30,
  searchTime: track?.searchTime ?? 2,
  abnormalDistance: track?.abnormalDistance ?? 10,
})

/** What is wrong with the first entry that is no whole number in its range. */
export function findFault(form: Limits) {
  for (const { key, title, min, max } of abnormalLimits) {
    const value = Number(form[key])
    if (!Number.isInteger(value) || value < min || value > max) return `${title}只支持${min}-${max}的正整数`
  }
}

/** The edit that writes the entries as they are now. */
export const setLimits =
  ({ timein, searchTime, abnormalDistance }: Limits) =>
  (config: StoredSiteConfig) => {
    config.in_out = { ...config.in_out, timein: Number(timein) }
    config.track = {
      ...config.track,
      searchTime: Number(searchTime),
      abnormalDistance: Number(abnormalDistance),
    }
  }
