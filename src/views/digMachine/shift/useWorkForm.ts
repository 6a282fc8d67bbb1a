import { showToast } from 'vant'
import { reactive, ref, shallowRef } from 'vue'
import { uploadNativeImage } from '@/api/upload'
import { useForm } from '@/components/form/useForm'
import { readAddress, type PhonePlace } from '@/composables/readAddress'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { DIG_DRIVER_GO_WORK_CITY, DIG_ON_SITE_TRANSPORT_MARK } from '@/utils/local_key'

// Shared by all forms, so that a reopened form can't repeat a request that is still pending.
const { sending, send } = useSending()

/** What the four forms of a shift have in common: position, photos, and one request at a time. */
export function useWorkForm() {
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
    /** Leaves the form when the request has succeeded. */
    async submit(request: () => Promise<unknown>, success: string) {
      const isHere = page.visit()
      if (sending.value) return
      if (!(await send(request))) return rest(2000)
      isResting.value = true
      showToast(success)
      if (isHere()) page.router.back()
    },
    /** Clears the on-site transport mark, which must not carry over to the next shift. */
    unmarkTransport() {
      localStorage.setItem(`${DIG_ON_SITE_TRANSPORT_MARK}_${user.info.id}`, '0')
      store.Mu_set_on_site_transport(0)
    },
  })
}
