import { driverApi } from '@/api/endpoints/driver'
import { userApi } from '@/api/endpoints/user'
import { useUserStore } from '@/store/user'
import { is, listOf } from '@/utils/loose'

/** These two entries open a sheet on the home instead of a page. */
export const [ADD_PLATE, SCAN_PLATE] = ['#addPlate', '#scanPlate']

interface Rights {
  /** The driver may release trucks at a site's gate. */
  maySign: boolean
  getsTasks: boolean
  /** One of his bosses asks for a photo at the clock-in. */
  withPhoto: boolean
}

export const menuOf = ({ maySign, getsTasks, withPhoto }: Rights) =>
  [
    getsTasks && { text: '运输任务', icon: 'todo-list-o', to: '/driver/carDispatch' },
    maySign && { text: '工地签卡', icon: 'sign', to: '/SiteCarDriver/home' },
    { text: '添加车队', icon: 'friends-o', to: '/driver/addMotorcade' },
    { text: '添加车牌', icon: 'add-o', to: ADD_PLATE },
    { text: '扫牌上班', icon: 'scan', to: SCAN_PLATE },
    (withPhoto || !maySign) && { text: '考勤记录', icon: 'calendar-o', to: '/driver/recordExamination' },
    { text: '上传车贴', icon: 'photo-o', to: '/driver/carSticker' },
  ].filter((entry) => !!entry)

export async function readRights(): Promise<Rights> {
  const { id, mobile, selectedRole } = useUserStore().info
  const me = { userId: String(id) }
  const account = await userApi.userConfig({ mobile: String(mobile), roleId: String(selectedRole) })
  const dispatch = await driverApi.checkDriverInXaGroup(me).catch(() => undefined)
  const configs = await driverApi.driverWorkConfig(me)
  if (configs.status !== 0) throw configs
  return {
    maySign: listOf(account.data?.driverSign).length > 0,
    getsTasks: dispatch?.status === 0 && is(dispatch.data, 1),
    withPhoto: listOf(configs.data).some(({ is_photo }) => is(is_photo, 1)),
  }
}
