/*
 * Turns the conditions chosen on the statistics page into the filter of the order request, and
 * defines the settlement choice offered there.
 */
import type { HiredOrderFilter } from '@/api/endpoints/common'
import { groupOf, type Conditions } from '@/components/statistics/custom/conditions'

export const settlement = groupOf('结算状态', 'finance_status', [
  { id: '0', title: '全部' },
  { id: '1', title: '已结算' },
  { id: '-1', title: '未结算' },
])

export function filterOf({ startTime, endTime, chosen }: Conditions, plates: string[]): HiredOrderFilter {
  // A field that was never touched is left undefined; one whose choice was taken back is present
  // without a value and becomes a blank.
  const valueOf = (field: string) => (field in chosen ? (chosen[field]?.value ?? ' ') : undefined)
  return {
    startTime,
    endTime,
    finance_status: valueOf('finance_status'),
    group: valueOf('group'),
    car_company_id_FK: valueOf('group'),
    car_plate_number_arr: plates,
  }
}
