import dayjs from 'dayjs'
import type { SiteCount } from '@/api/endpoints/project'
import { figuresFrom } from '@/components/statistics/figures'
import { sameId, toNumber, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'

/** Figures that come with the records of yards, stocks and dumping sites. */
interface OwnFigures {
  todayInCount?: Id
  todayOutCount?: Id
  inCount?: Id
  outCount?: Id
  outTotal?: Id
  outWeight?: Id
  stock?: Id
  todayCount?: Id
  trvCount?: Id
  allCount?: Id
}

/** What a home lists, with the fields that its cards show. */
export interface Workplace extends OwnFigures {
  id: Id
  title?: string
  material_related?: { material?: string } | null
  /** When the work began. */
  startTime?: Id | null
  workTime?: Id | null
  count?: { finish?: Id } | null
  project_id_FK?: Id
}

type Figure = [field: keyof SiteCount | keyof OwnFigures, label: string]

/** The figures of each kind of card: the counts of a site, or the record's own. */
const figures = {
  siteAdminType: [
    ['finish', '今日完成(车)'],
    ['in', '今日进场(车)'],
    ['all', '累计完成(车)'],
    ['start', '已开工(小时）'],
  ],
  siteCarDriver: [
    ['finish', '今日完成(车)'],
    ['all', '累计完成(车)'],
    ['start', '已开工(小时）'],
  ],
  boss: [
    ['finish', '已完成(车)'],
    ['place', '渣土场(车)'],
    ['zidao', '自倒(车)'],
    ['all', '历史总工单(车)'],
  ],
  wareHouseAdminType: [
    ['todayInCount', '今日入料(车)'],
    ['todayOutCount', '今日出料(车)'],
    ['inCount', '累计入料(车)'],
    ['outCount', '累计出料(车)'],
  ],
  wareHouseBoss: [
    ['outTotal', '出料车数'],
    ['outWeight', '出料重量(吨)'],
    ['stock', '当前库存(吨)'],
  ],
  plateType: [
    ['todayCount', '今日票数(张)'],
    ['trvCount', '今日Terravo票数(张）'],
    ['allCount', '累计票数(张）'],
  ],
} satisfies Record<string, Figure[]>

export type CardType = keyof typeof figures

export interface Viewer {
  role: number
  type: CardType
  /** Today's counts by site. Roles without any see the record's own figures. */
  counts?: Record<Id, SiteCount>
  /** Where the user is at work: a site, a dumping site, or the site of a yard. */
  workplace?: Id
}

const isSome = (count?: Id) => toNumber(count, 0) > 0

const hasTickets = ({ todayCount, trvCount }: Workplace) => isSome(todayCount) || isSome(trvCount)

const worksAt = ({ id, project_id_FK }: Workplace, { role, workplace }: Viewer) =>
  sameId(role === Role.wareAdmin ? project_id_FK : id, workplace)

const hasReleases = ({ id, count }: Workplace, { counts }: Viewer) =>
  isSome(count?.finish) || isSome(counts?.[id]?.finish)

function isActive(place: Workplace, viewer: Viewer) {
  const { role, type } = viewer
  if (isRole(role, Role.siteAdmin, Role.placeAdmin, Role.wareAdmin)) return worksAt(place, viewer)
  if (role === Role.placeBoss) return hasTickets(place)
  if (type === 'wareHouseBoss') return isSome(place.outTotal)
  if (role === Role.wareBoss) return !!place.workTime
  return type !== 'siteCarDriver' && hasReleases(place, viewer)
}

function statusOf(viewer: Viewer, active: boolean) {
  if (viewer.type === 'siteCarDriver') return '签卡放行'
  return active && isRole(viewer.role, Role.siteAdmin, Role.placeAdmin, Role.wareAdmin) ? '上班中' : '管理'
}

function startOf(place: Workplace, viewer: Viewer) {
  const { startTime, workTime } = place
  if (isRole(viewer.role, Role.placeBoss, Role.placeAdmin))
    return (hasTickets(place) && startTime) || '未开工'
  return (hasReleases(place, viewer) && startTime) || workTime || '未开工'
}

/** Smaller comes first: the place of work, then the places with work today. */
function orderOf(place: Workplace, viewer: Viewer) {
  const { role, type, counts } = viewer
  if (isRole(role, Role.siteAdmin, Role.placeAdmin) && worksAt(place, viewer)) return -Infinity
  const finished = toNumber(counts?.[place.id]?.finish, 0)
  const isByStart = isRole(role, Role.placeBoss, Role.placeAdmin)
    ? hasTickets(place)
    : finished !== 0 && role !== Role.carBoss && type !== 'wareHouseBoss'
  if (!isByStart) return -finished
  // Falls back to '' because dayjs reads `undefined` as now.
  return -dayjs(place.startTime || place.workTime || '').unix() || 0
}

function figuresOf(place: Workplace, { type, counts }: Viewer) {
  const answer: (SiteCount & OwnFigures) | undefined = counts ? counts[place.id] : place
  return figuresFrom(
    answer,
    figures[type].map(([field, label]) => ({ label, value: answer?.[field] })),
  )
}

export function siteCard(place: Workplace, viewer: Viewer) {
  const active = isActive(place, viewer)
  const hasStart = viewer.role !== Role.carBoss && viewer.type !== 'wareHouseBoss'
  return {
    title: place.title || place.material_related?.material || '',
    isActive: active,
    status: statusOf(viewer, active),
    figures: figuresOf(place, viewer),
    start: hasStart ? `开工时间：${startOf(place, viewer)}` : '',
    order: orderOf(place, viewer),
  }
}
