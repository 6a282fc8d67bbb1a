import type { BossWithPlaces, Contact } from '@/api/endpoints/common'
import type { ApiReply } from '@/api/request'
import { useCarHailingStore } from '@/store/carHailing'
import { useCommonStore } from '@/store/common'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { useWareAdminStore } from '@/store/wareAdmin'
import { is, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { hasNoEmoji } from '@/utils/text'
import { isValidMobile } from '@/utils/validate'

interface Joining {
  title: string
  /** Whom the user applies to. */
  boss: string
  find(query: { mobile: string; roleId: string }): Promise<ApiReply<BossWithPlaces | null>>
}

const site: Joining = {
  title: '加入工地项目',
  boss: '工地老板',
  find: (query) => useCommonStore().Ac_getListByOwnMobile(query),
}

const digger: Joining = {
  title: '加入挖机老板',
  boss: '挖机老板',
  find: ({ mobile }) =>
    useCarHailingStore().AC_carHailing_getInfoByMobile({ data: { mobile, roleId: Role.diggerBoss } }),
}

const byRole: Record<number, Joining> = {
  [Role.driver]: { ...site, boss: '泥头车老板' },
  [Role.placeAdmin]: {
    title: '加入渣土场项目',
    boss: '渣土场老板',
    find: (query) => usePlaceAdminStore().AC_Place_getListByOwnMobile(query),
  },
  [Role.diggerDriver]: digger,
  [Role.wareAdmin]: {
    title: '加入料场项目',
    boss: '料场老板',
    find: (query) => useWareAdminStore().AC_Ware_getProjectListByMobile(query),
  },
  [Role.diggerAdmin]: digger,
}

/** How people of a role join somebody: most of them a site boss. */
export const joiningOf = (role: number) => byRole[role] ?? site

/** Roles that join an excavator boss directly; they can have only one. */
export const joinsDiggerBoss = (role: number) => joiningOf(role) === digger

/** Site bosses can leave the choice of their sites to the applicants. */
const leavesChoice = (boss: BossWithPlaces | null) => is(boss?.show_project_switch, 0)

export const offersSites = (role: number, boss: BossWithPlaces | null) =>
  !joinsDiggerBoss(role) &&
  (leavesChoice(boss) || !isRole(role, Role.carBoss, Role.siteAdmin, Role.diggerBoss))

const needsSite = (role: number, boss: BossWithPlaces | null) =>
  !joinsDiggerBoss(role) && role !== Role.driver && leavesChoice(boss)

interface Application {
  role: number
  mobile: string
  /** The state of the boss lookup. */
  state: 'idle' | 'searching' | 'found' | 'missing' | 'failed'
  boss: BossWithPlaces | null
  /** The excavator boss for whom the user works already. */
  currentBoss?: Contact
  sites: Id[]
  remark: string
}

/** What keeps an application from being sent; empty when nothing does. */
export function problemOf({ role, mobile, state, boss, currentBoss, sites, remark }: Application) {
  if (state === 'failed') return '网络信号差，请检查!'
  if (currentBoss) return '已有挖机老板，请勿重新申请'
  if (!isValidMobile(mobile)) return '请正确输入号码'
  if (state === 'searching') return '正在加载老板的工地信息'
  if (state !== 'found') return '该老板暂无工地项目'
  if (needsSite(role, boss) && !sites.length) return '请选择项目加入'
  if (!hasNoEmoji(remark)) return '申请内容不能存在特殊符号或者表情，请正确填写'
  return ''
}
