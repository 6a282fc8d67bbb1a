/*
 * Reshapes a report, nested by material, group and unit, into lists that can be drawn.
 */
import type { UnitFigures, YardReport } from '@/api/endpoints/wareBoss'
import { entriesOf, toNumber } from '@/utils/loose'
import { Unit, unitNames, type Direction } from '@/utils/yard'

const unitsOf = (group: UnitFigures, direction: Direction) =>
  Object.values(unitNames).flatMap((unit) => {
    // The loop follows unitNames, which fixes the order; units that the group lacks are skipped.
    if (!group[unit]) return []
    const { quantity, total } = group[unit]
    // 12.5 reads 12.50 for in orders and stays 12.5 for out orders.
    const amount = direction === 'in' ? toNumber(quantity, 0).toFixed(2) : (quantity ?? 0)
    return { quantity: unit === unitNames[Unit.none] ? unit : `${amount}${unit}`, trucks: total || 0 }
  })

export const materialsOf = (report: YardReport, direction: Direction) =>
  entriesOf(report.materials).map(([title, { count, unit }]) => ({
    title,
    total: count?.total || 0,
    groups: entriesOf(unit).map(([name, group]) => ({ name, units: unitsOf(group, direction) })),
  }))
