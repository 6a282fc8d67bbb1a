import type { PickPhotoParams } from '@/api/jsbridge'
import { cameraPhoto } from '@/composables/cameraPhoto'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useDigMachineStore } from '@/store/digMachine'
import { loadingShot } from '../loadingShot'

/** The photos of one loading. A photo that arrives after the page was left is discarded. */
export function useEntryCamera() {
  const machines = useDigMachineStore()
  const { onShown, visit } = usePage()
  const { send, endPause } = useSending({ pause: 1500 })
  onShown(endPause)

  // Only a fixed pause guards against a double tap, because the camera may never answer.
  const isFirstTap = () => send(() => {})

  async function take(shot?: Partial<PickPhotoParams>) {
    const isHere = visit()
    const photo = (await isFirstTap()) ? await cameraPhoto(shot) : undefined
    return isHere() ? photo : undefined
  }

  async function retake() {
    const isHere = visit()
    if (!(await isFirstTap())) return
    const { picToPlate, isInputPlate } = machines
    machines.MU_DIG_getPlateInit()
    machines.Mu_set_IsInputPlate(false)
    const photo = await cameraPhoto({ source: '6', ...loadingShot(machines.diggerInfo) })
    if (!isHere()) return
    // The retake was cancelled: the first photo stays, so restore the plate that was read from it.
    if (!photo && picToPlate.type && !machines.picToPlate.plate) {
      machines.MU_DIG_picToPlate(picToPlate)
      machines.Mu_set_IsInputPlate(isInputPlate)
    }
    return photo
  }

  return { retake, scene: () => take(loadingShot(machines.diggerInfo)), weighing: () => take() }
}
