/*
 * Orders sites by their start, and turns a site with its counts into the contents of a card. Start
 * times are compared as text, which puts the latest first as long as they are written year first
 * and alike.
 */
import type { BuildingProject, SiteCount } from '@/api/endpoints/project'
import { figuresFrom } from '@/components/statistics/figures'
import { toNumber, type Id } from '@/utils/loose'

/** The latest start comes first; sites that haven't started follow as they came. */
export const startedFirst = <Site extends { startTime?: Id | null }>(sites: Site[]) =>
  [...sites].sort((a, b) => String(b.startTime || '').localeCompare(String(a.startTime || '')))

/**
 * A site is active while at least one machine is at work there; without a `count` it is inactive.
 */
export const diggerSiteCard = ({ title, startTime }: BuildingProject, count?: SiteCount | null) => ({
  title: title ?? '',
  isActive: toNumber(count?.onDigger, 0) > 0,
  status: '管理',
  figures: figuresFrom(count, [
    { label: '开工挖机', value: count?.onDigger },
    { label: '停工挖机', value: count?.offDigger },
    { label: '今日装车', value: count?.today },
    { label: '历史装车', value: count?.all },
  ]),
  start: `开工时间：${startTime || '未开工'}`,
})
