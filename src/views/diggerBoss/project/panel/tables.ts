import type { LoadingGroups, MachinePlates } from '@/api/endpoints/digMachine'
import { entriesOf, listOf } from '@/utils/loose'

/** An excavator's loadings by plate, in the order of each plate's first row. */
export function plateGroups({ data }: MachinePlates) {
  const rows = listOf(data).map((row) => ({ ...row, plate: row.car_plate_number || '' }))
  return [...new Set(rows.map(({ plate }) => plate))].map((plate) => ({
    name: plate || '无车牌',
    isNameless: !plate,
    lines: rows
      .filter((row) => row.plate === plate)
      .map(({ count, mucktype }) => [count || 0, mucktype || ['-']]),
  }))
}

/** The excavators of a muck type, or the muck types of an excavator. */
export const countGroups = ({ list }: LoadingGroups[string], byType: boolean) =>
  entriesOf(list).map(([name, records]) => ({
    name,
    lines: listOf(records).map(({ digger_related, project_mucktype_related, count }) => [
      (byType ? digger_related?.number : project_mucktype_related?.title) ?? '',
      count || 0,
    ]),
  }))

export const evenColumns = (...titles: string[]) => titles.map((title) => ({ title, width: 1 }))
