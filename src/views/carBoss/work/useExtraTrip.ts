/*
 * Runs the extra-trip form of a driver, from the blank application at each showing to the return
 * to the previous page. The selected truck gives the plate and its boss, whose work configuration
 * decides whether price and distance are asked. `submit` needs its order: it gets the address,
 * checks the fields, sends the application, goes back, and then stays busy for a moment.
 */
import { computed, ref } from 'vue'
import { useForm } from '@/components/form/useForm'
import { stayWhile } from '@/composables/stayWhile'
import { useAnswer } from '@/composables/useAnswer'
import { useCreation } from '@/composables/useCreation'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useCarBossStore } from '@/store/carBoss'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { sleep, timeText } from '@/utils/time'
import { addressOfPhone, blankTrip, faultOf, takeTripPhoto } from './extraTrip'
import { switchesOf } from './workConfig'

const BUSY_AFTER_REPLY = 1500

/** The application for the driver's selected truck: blank at each showing, with its boss's lists and switches. */
export function useExtraTrip() {
  const page = usePage()
  const form = useForm()
  const user = useUserStore()
  const driver = useDriverStore()

  const trip = ref(blankTrip())
  const plate = computed(() => driver.selected.car?.car_plate_number ?? '')
  // A function, so that the ids are those of the moment of each request.
  const parties = () => ({ userId: user.info.id, captainUserId: driver.selected.boss_info?.id })

  const config = useAnswer(() => useCarBossStore().Ac_captainWorkConfig(parties()))
  const asked = computed(() => switchesOf(config.data.value))

  page.onShown(() => {
    trip.value = blankTrip()
    // Without a selected truck there is no configuration to ask for.
    if (plate.value) void config.reload()
  })

  async function takePhoto() {
    const isHere = page.visit()
    const photo = await takeTripPhoto()
    // A photo that arrives after the page was left is dropped, so it cannot land in the next blank
    // application.
    return isHere() ? photo : undefined
  }

  const create = useCreation(driver.AC_overLoading, ({ carPlateNumber }) => carPlateNumber)
  // Covers the two requests only. The outer `send` below also spans the pause after going back, so
  // `stayWhile` is given this shorter flag.
  const request = useSending()
  stayWhile(request.sending)

  async function submit() {
    let loadingAddr = ''
    // The address is stored on the side, because the result of `send` is used only to tell success
    // from failure.
    const isLocated = await request.send(async () => (loadingAddr = await addressOfPhone()))
    if (!isLocated) return
    const fault = faultOf(trip.value, asked.value)
    // Points at one field at a time, and nothing has been sent yet.
    if (fault) return form.point(fault.text, fault.field)
    const { head, end, price, ml, remark, photos } = trip.value
    // A blank price or distance goes as undefined instead of an empty text. Of each photo only the
    // path is sent, joined by commas.
    const application = {
      ...parties(),
      roleId: user.info.selectedRole,
      carPlateNumber: plate.value,
      groupGlobalId: driver.selected.car?.car_group_map_global?.car_group_id_FK,
      driverHead: head,
      driverEnd: end,
      remark,
      price: price || undefined,
      mileage: ml || undefined,
      loadingAddr,
      loadingTime: timeText(),
      img: photos.map(({ path }) => path).join(),
    }
    // After a failure the page stays open with all that was typed, ready for another try.
    if (!(await request.send(() => create(application)))) return
    page.router.back()
    // The page stays visible for a moment, and a second tap must not send it again.
    await sleep(BUSY_AFTER_REPLY)
  }

  // The page gets this flag and this wrapped `submit`, which stay busy from the first tap to the
  // end of the pause.
  const { sending, send } = useSending()
  return { trip, plate, config, asked, takePhoto, sending, submit: () => send(submit) }
}
