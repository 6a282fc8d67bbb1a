/*
 * Makes up a list of card payments in which status, payment type, price, volume and vehicle follow
 * from the position, so that the same mix comes back at each call. Only the times, and the order
 * numbers that contain their dates, move with the clock.
 */
import dayjs from 'dayjs'
import type { FuelCardOrder } from '@/api/endpoints/oil'
import { timeText } from '../time.ts'

const vehicles = [
  { car_plate_number: '粤BD12345', driver_user: { driver_name: '刘德福' } },
  { car_plate_number: '粤B66A18', driver_user: { driver_name: '马建军' }, checkPlateSetting: 2 },
  { car_plate_number: '粤BDK3072', driver_user: { driver_name: '徐海涛' } },
  { machine_number: '挖机01', driver_user: null },
]

/** Today's orders: three waiting, one done, one refunded, one done. */
const statusesOfToday = [0, 0, 0, 1, 2, 1]

function paidAt(index: number) {
  const now = dayjs()
  const morning = now.startOf('day')
  const today = statusesOfToday.length
  // Today's orders lie within the last third of the time since midnight, so none slips into
  // yesterday: at noon the first is 40 minutes old and the sixth 4 hours. Older ones go back from
  // midnight in steps of 5 hours, the seventh to 19:00 yesterday.
  const moment =
    index < today
      ? now.subtract((now.diff(morning) * (index + 1)) / (3 * today))
      : morning.subtract(5 * (index - today + 1), 'hour')
  return timeText(moment)
}

/** A week of the station whose drivers pay by card, newest first. */
export const cardOrders = () =>
  Array.from({ length: 36 }, (_, i) => {
    const status = statusesOfToday[i] ?? 1
    const pay_type = [1, 2, 4, 1, 2, 3][i % 6]
    const unit_price = pay_type <= 2 ? 7.15 : 7.45
    // Stays between 160 and 289; for `i` = 3 it is 160 + 135 % 130 = 165.
    const volume = 160 + ((i * 45) % 130)
    const create_time = paidAt(i)
    const vehicle = vehicles[i % vehicles.length]
    const order: FuelCardOrder = {
      id: 5201 + i,
      order_sn: `YK${dayjs(create_time).format('YYMMDD')}${2036 - i}`,
      status,
      pay_type,
      create_time,
      volume,
      unit_price,
      price: (volume * unit_price).toFixed(2),
      fee_hike: { title: '0#柴油' },
      card: { title: pay_type === 1 ? '志强车队主卡' : '志强车队子卡' },
      card_project_related: { title: '滨江新城一期' },
      manager: status ? { username: '吴丽华' } : null,
      we_chat: { mobile: '13800000003' },
      muck_user_id: 2,
      kilogram: vehicle.machine_number ? 0 : 86420.5 - 210 * i,
      before_volume: 185,
      before_count: 14,
      before_time: timeText(dayjs(create_time).subtract(2, 'day')),
      img: JSON.stringify({
        carPlateImg: vehicle.machine_number ? '' : 'uploader/车牌.png',
        sceneIng: status === 1 ? ['uploader/加油枪.png'] : [],
      }),
      print_history: [],
      ...vehicle,
    }
    return { ...order, oilId: 502 }
  })
