import { showToast } from 'vant'
import { reactive, ref, shallowRef } from 'vue'
import { uploadNativeImage } from '@/api/upload'
import { useForm } from '@/components/form/useForm'
import { readAddress, type PhonePlace } from '@/composables/readAddress'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { outcomeOf } from '@/utils/failure'
import { DIG_DRIVER_GO_WORK_CITY, DIG_ON_SITE_TRANSPORT_MARK } from '@/utils/local_key'
import { stageSaving } from './stages/saveStages'

// They outlive the forms, so that a reopened one can't repeat a request that is still pending.
const sendings = { clockOn: useSending(), clockOff: useSending(), overtime: useSending(), stage: stageSaving }

/** For a clock-on or clock-off: when it is refused, the shift may have begun or ended already. */
export async function orFindShift<Reply>(request: Promise<Reply>) {
  try {
    return await request
  } catch (failure) {
    if (outcomeOf(failure) === 'refused')
      await useDigMachineStore()
        .findShift(asker())
        .catch(() => {})
    throw failure
  }
}

/** What the four forms of a shift have in common: position, photos, and one request at a time. */
export function useWorkForm(name: keyof typeof sendings) {
  const { sending, send } = sendings[name]
  const store = useDigMachineStore()
  const user = useUserStore()
  const page = usePage()
  const { point, mark } = useForm()
  const place = shallowRef<PhonePlace>()
  const isResting = ref(false)

  async function locate() {
    const found = await readAddress()
    if (!found) return
    place.value = found
    localStorage.setItem(DIG_DRIVER_GO_WORK_CITY, found.city ?? '')
  }

  function rest(milliseconds: number) {
    isResting.value = true
    page.later(milliseconds, () => (isResting.value = false))
  }

  store.MU_Dig_removeUploadPhotoArr()
  void locate()

  return reactive({
    place,
    sending,
    isResting,
    point,
    mark,
    rest,
    /** Refuses for lack of a position, and looks for one again so that the next tap may succeed. */
    refuseUnlocated(text: string) {
      point(text)
      void locate()
    },
    /** Whether the photo is missing. If so, it also tells the user. */
    lacksPhoto() {
      if (!store.uploadPhotoArr.length) point('请上传现场照片', 'photos')
      return !store.uploadPhotoArr.length
    },
    /** Uploads the photos and gives their paths, which stay the same on a retry. */
    uploadPhotos: () =>
      store.uploadPhotoArr.map(({ url, path }) => uploadNativeImage(user.info.id, url, path!)),
    /** Leaves the form when the request has succeeded, or when `isNeedless` finds that an earlier one has. */
    async submit(request: () => Promise<unknown>, success: string, isNeedless?: () => boolean) {
      const isHere = page.visit()
      if (sending.value) return
      if (await send(request)) showToast(success)
      else if (!isNeedless?.()) return rest(2000)
      isResting.value = true
      if (isHere()) page.router.back()
    },
    /** Clears the on-site transport mark, which must not carry over to the next shift. */
    unmarkTransport() {
      localStorage.setItem(`${DIG_ON_SITE_TRANSPORT_MARK}_${user.info.id}`, '0')
      store.Mu_set_on_site_transport(0)
    },
  })
}
