import { showToast } from 'vant'
import { cameraPhoto } from '@/composables/cameraPhoto'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { sleep } from '@/utils/time'
import { loadingShot } from '../loadingShot'
import type { BossConfig } from '../useBossConfig'

export const LOADING_ENTRY = '/digMachine/digMachineLoadingConfig'
const HOUR = 3_600_000

/** The photo with which a loading order begins. */
export function useLoadingPhoto(config: BossConfig) {
  const machines = useDigMachineStore()
  const { router, onShown, visit } = usePage()
  const { send, endPause } = useSending({ pause: 2000 })
  let shownAt = 0
  onShown(() => {
    endPause()
    shownAt = Date.now()
  })

  async function takePhoto() {
    void config.merge()
    machines.Mu_set_IsInputPlate(false)
    if (!window.trv_app) return showToast('请在app操作')

    const isHere = visit()
    const photo = await cameraPhoto({ source: '6', ...loadingShot(machines.diggerInfo) })
    if (!photo || !isHere() || !machines.isOnDutyHere) return

    // Clears what an abandoned entry has left, since that belongs to another truck.
    machines.AC_resetScenePicture()
    machines.AC_resetWeighPicture()
    machines.Mu_set_weigh('')
    machines.AC_setphoneInfo({ url: photo.url, isImage: true, path: photo.path })
    await router.push(LOADING_ENTRY)
  }

  /** The phone may have slept here since yesterday. The boss may have ended the shift meanwhile, or nobody has. */
  async function renewShift() {
    if (Date.now() - shownAt > HOUR) await machines.findShift(asker()).catch(() => {})
    await machines.AC_digger_goWorkOff_auto()
  }

  async function begin() {
    const isHere = visit()
    // On a weak signal the shift may end only after the photo.
    await Promise.race([renewShift(), sleep(1500)])
    // Not awaited: a camera that never answers must not keep the button locked.
    if (isHere() && machines.isOnDutyHere) void takePhoto()
  }

  return () => {
    machines.MU_DIG_getPlateInit()
    if (machines.isOnDutyHere) void send(begin)
    else showToast('请联系老板或管理员将挖机分配至工地')
  }
}
