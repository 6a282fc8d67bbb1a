/*
 * Builds two menus as lists of text, icon and route. `bossMenu` is fixed, while `adminMenu` is put
 * together from the rights it is given and leads elsewhere for settings and attendance.
 */
import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { is } from '@/utils/loose'

/**
 * Both menus share these objects, so the administrator's different routes are set on copies.
 */
const join = { text: '加入老板', icon: 'add-o', to: '/common/joinProject' }
const machines = { text: '挖机管理', icon: 'logistics', to: '/diggerBoss/diggerManage' }
const staff = { text: '人员管理', icon: 'friends-o', to: '/common/staffmanage' }
const settings = { text: '工作配置', icon: 'setting-o', to: '/diggerBoss/configurationWorking' }
const attendance = { text: '考勤记录', icon: 'calendar-o', to: '/diggerBoss/attendanceRecords' }
const statistics = { text: '数据统计', icon: 'bar-chart-o', to: '/diggerBoss/projectStatInfo' }

export const bossMenu = [machines, staff, settings, attendance, statistics]

const MANAGES_STAFF = '9'

/** What needs a right stays hidden until the right is known. */
export function adminMenu({ assistManage, myPermissions }: DiggerBossConfig = {}) {
  // Absent permissions become '', which matches no code, so the staff entry stays out.
  const codes = String(myPermissions ?? '').split(',')
  return [
    join,
    is(assistManage, 1) && machines,
    codes.some((code) => code.trim() === MANAGES_STAFF) && staff,
    { ...settings, to: `${settings.to}?type=admin` },
    { ...attendance, to: '/diggerAdmin/attendance' },
    statistics,
  ].filter((entry) => !!entry)
}
