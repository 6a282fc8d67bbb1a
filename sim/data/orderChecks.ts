/*
 * Turns a released order and a list of finding types into the detail of an order check. photoTests
 * derives the results for the exit photo from the types, and checkedOrder reuses those results in
 * the findings, so both parts of the answer agree. The types are numbers from 1 to 6.
 */
import dayjs from 'dayjs'
import type { Finding, OrderCheckDetail, PhotoTest } from '@/api/endpoints/orderCheck'
import { timeText } from '../time.ts'
import type { ReleasedOrder } from './orders.ts'

/**
 * Type n has its title at index n - 1, so the order here must not change.
 */
const titles = ['定位异常', '轨迹过短', '无轨迹', '疑似篡改车牌', '疑似伪造工单', '频繁放行']

/** The types of finding of successive checks. */
export const outcomes = [[1, 2, 4, 5, 6], [], [3, 1], [4], [], [2, 6], [5, 3]]

const passed = (res: string, desc: string): PhotoTest => ({ res, desc, err: 0 })
const failed = (res: string, desc: string): PhotoTest => ({ res, desc, err: 1 })

/**
 * The authenticity score starts at 96 and loses 36 for type 4 and 42 for type 5: 60, 54, or 18
 * with both.
 */
function photoTests(plate: string, types: number[]) {
  const [isAltered, isForged] = [types.includes(4), types.includes(5)]
  // The last character becomes 8, or 3 if it was 8 already, so the misread plate differs from the
  // real one.
  const misread = plate.replace(/.$/, (last) => (last === '8' ? '3' : '8'))
  return {
    ai_check_car: isAltered ? failed(misread, '与放行车牌不一致') : passed(plate, '与放行车牌一致'),
    car_type: passed('渣土车', '车型符合'),
    car_plate_number_clear: isForged ? failed('模糊', '车牌区域有摩尔纹') : passed('清晰', '车牌完整可辨'),
    scene: isForged ? failed('疑似翻拍', '画面中有屏幕边框') : passed('工地出口', '场景真实'),
    result: { res: `真实性${96 - (isAltered ? 36 : 0) - (isForged ? 42 : 0)}%` },
  }
}

/** An order with findings of the given types. */
export function checkedOrder(order: ReleasedOrder, types: number[]): OrderCheckDetail {
  const { order_sn, finish_time, manage_out_name, driver_name, car_plate_number, out_img_path } = order
  const out_img = photoTests(car_plate_number, types)
  const contents: Record<number, Finding['content']> = {
    4: { car_plate_number, ai_check_car: out_img.ai_check_car.res, result: '车牌不一致' },
    5: Object.fromEntries(Object.entries(out_img).map(([aspect, { res }]) => [aspect, res])),
    6: {
      now_time_diff_last_time: '6分钟',
      last_finish_time: timeText(dayjs(finish_time).subtract(6, 'minute')),
      last_out_img_path: `uploader/${car_plate_number}.png`,
      result: '放行间隔过短',
    },
  }
  // Only types 4, 5 and 6 have content; the others get an empty object. Type 3 also marks the
  // track as absent from the database.
  return {
    ...{ order_sn, finish_time, manage_out_name, driver_name, car_plate_number, out_img_path },
    track_in_db: types.includes(3) ? 0 : 1,
    ai_check_res: { out_img },
    detail_abnormal: types.map((type) => ({
      abnormal_type: type,
      abnormal_title: titles[type - 1],
      content: contents[type] ?? {},
    })),
  }
}
