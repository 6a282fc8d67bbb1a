import { showToast } from 'vant'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import type { BuildingProject } from '@/api/endpoints/project'
import { askQuestion } from '@/components/sheets/question'
import { isWorking, ownConfigOf } from '@/composables/gate/useGoingToWork'
import { useProjectStore } from '@/store/project'
import { distanceKm } from '@/utils/geo'
import { is, toNumber } from '@/utils/loose'

/** From this distance in kilometres on, the user has probably chosen the wrong site. */
const FAR = 2

const confirmSite = ({ title }: BuildingProject, distance: number) =>
  askQuestion({
    title: '提示',
    text: [
      '是否进错工地？\n您选择的工地为：',
      { text: title, colour: 'main' },
      '\n您当前距离该工地为',
      { text: distance.toFixed(1), colour: 'bad' },
      '公里',
    ],
    note: '请务必确认您所选择的工地是否正确，以免造成工单信息录入错误',
    cancelText: '退出',
    confirmText: '仍然继续',
    danger: true,
  })

/** Whether the phone is at the site, or its user says that the site is the right one. */
export async function isAtSite(site: BuildingProject, isWanted: () => boolean) {
  if (!window.trv_app) return true
  const reply = await ask(jsbridge.GetLocation, undefined)
  if (!isWanted()) return false
  // Status 2: the phone has no position, so let the user pass.
  if (is(reply?.status, 2)) return true
  if (!reply || !succeeded(reply)) {
    showToast('请开启定位和网络！')
    return false
  }

  const { latitude, longitude } = reply.data
  const distance = distanceKm(toNumber(site.lat, NaN), toNumber(site.lng, NaN), latitude, longitude)
  if (Number.isNaN(distance)) return true
  useProjectStore().MU_set_deviant(distance)
  if (isWorking() || distance <= FAR) return true
  if (is(ownConfigOf(site).work?.flatternDistance, 1)) {
    showToast('请前往该工地所在地上班！')
    return false
  }
  jsbridge.speak({ speakContent: '您似乎进错工地' })
  return confirmSite(site, distance)
}
