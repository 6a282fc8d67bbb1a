import { computed, ref } from 'vue'
import type { driverApi } from '@/api/endpoints/driver'
import { tellFailure } from '@/api/tellFailure'
import { dayRange } from '@/components/calendar/ranges'
import { useForm } from '@/components/form/useForm'
import { useAnswer } from '@/composables/useAnswer'
import { daysAround, useCreation } from '@/composables/useCreation'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useCarBossStore } from '@/store/carBoss'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { sleep, timeText } from '@/utils/time'
import { addressOfPhone, blankTrip, faultOf, takeTripPhoto, type Trip } from './extraTrip'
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
  const parties = () => ({ userId: user.info.id, captainUserId: driver.selected.boss_info?.id })

  const config = useAnswer(() => useCarBossStore().Ac_captainWorkConfig(parties()))
  const asked = computed(() => switchesOf(config.data.value))

  page.onShown(() => {
    trip.value = blankTrip()
    if (plate.value) void config.reload()
  })

  async function takePhoto() {
    const isHere = page.visit()
    const photo = await takeTripPhoto()
    return isHere() ? photo : undefined
  }

  const create = useCreation('extraTrip', {
    send: (sent: Parameters<typeof driverApi.overLoading>[0]) => driver.AC_overLoading(sent),
    async newest({ userId, roleId, carPlateNumber, loadingTime }) {
      const { startDate: startTime, endDate: endTime } = dayRange(daysAround(loadingTime))
      const query = { userId, roleId, startTime, endTime, isPage: 0, carPlateNumber } as const
      return (await driver.AC_loadingList(query)).data
    },
    isIt: ({ img }, sent) => img === sent.img,
  })

  function apply(first: NonNullable<Trip['first']>) {
    const { head, end, price, ml, remark, photos } = trip.value
    return create({
      ...parties(),
      roleId: user.info.selectedRole,
      carPlateNumber: plate.value,
      groupGlobalId: driver.selected.car?.car_group_map_global?.car_group_id_FK,
      driverHead: head,
      driverEnd: end,
      remark,
      price: price || undefined,
      mileage: ml || undefined,
      ...first,
      img: photos.map(({ path }) => path).join(),
    })
  }

  async function submit() {
    const isHere = page.visit()
    const first = trip.value.first ?? { loadingAddr: await addressOfPhone(), loadingTime: timeText() }
    if (!isHere()) return
    const fault = faultOf(trip.value, asked.value)
    if (fault) return form.point(fault.text, fault.field)
    trip.value.first = first
    await apply(first).then(() => isHere() && page.router.back(), tellFailure)
    await sleep(BUSY_AFTER_REPLY)
  }

  const { sending, send } = useSending()
  return { trip, plate, config, asked, takePhoto, sending, submit: () => send(submit) }
}
