import { specialRight, type Authority } from '@/api/endpoints/user'
import type { MenuLink } from '@/components/LinkMenu.vue'
import { limitDays } from '@/composables/boss/bossLimits'
import { isOn, toNumber } from '@/utils/loose'

const CHOICE = '/siteBoss/configPage'
const MODIFY_LIMIT = '/siteBoss/LimitModify'

const forWhom = (switchType: number, { path = CHOICE, type = 1 } = {}): MenuLink => ({
  title: '请选择生效的管理员',
  to: { path, query: { type, switchType } },
})
const howLong = (path: string): MenuLink => ({
  title: '请选择限制时间',
  to: { path, query: { type: 2, switchType: '' } },
})

/** What a site boss grants his administrators, or limits for them. The links are offered while it is on. */
export const permissions = [
  {
    name: 'approve',
    title: '允许审批加入工地的申请',
    note: '开启后可指定管理员审批加入工地的申请',
    links: [forWhom(specialRight.approveAndCreate)],
  },
  {
    name: 'createProject',
    title: '允许创建新工地',
    note: '开启后可指定管理员创建新工地，创建后该管理员直接加入新工地',
    links: [forWhom(specialRight.approveAndCreate)],
  },
  {
    name: 'limitSeeData',
    title: '限制查看数据',
    note: '开启后可限制管理员查看数据的时间范围',
    links: [howLong(CHOICE), forWhom(specialRight.limitDataRange)],
  },
  {
    name: 'limitModify',
    title: '限制修改工单',
    note: '开启后可限制管理员修改工单的时间范围',
    links: [howLong(MODIFY_LIMIT), forWhom(specialRight.limitModifyRange, { path: MODIFY_LIMIT })],
  },
  {
    name: 'limitExportData',
    title: '允许导出数据',
    note: '开启后管理员可在APP端导出工地项目数据',
    links: [forWhom(specialRight.exportData)],
  },
  {
    name: 'modifyNeedImg',
    title: '修改工单需上传现场照片',
    note: '开启后管理员修改工单时需上传现场照片',
    // The stored list names those who need no photo.
    links: [forWhom(specialRight.modifyNeedsPhoto, { type: 3 })],
  },
  {
    name: 'allowReleaseConfig',
    title: '允许使用后台放行配置',
    note: '开启后管理员可在APP端使用后台的放行配置',
    links: [forWhom(specialRight.backOfficeRelease)],
  },
] as const

/** All ten settings, as they are stored together: a limit that is off has its usual days. */
export function wholeAuthority(authority: Authority): Authority {
  const seeing = isOn(authority.limitSeeData) ? authority : {}
  const modifying = isOn(authority.limitModify) ? authority : {}
  return {
    ...Object.fromEntries(permissions.map(({ name }) => [name, isOn(authority[name])])),
    limitTime: limitDays(seeing.limitTime),
    limitModifyTime: limitDays(modifying.limitModifyTime),
    not_data: toNumber(seeing.not_data, 0) || 1,
  }
}
