/*
 * Turns the server's statistics replies into texts ready for display. dataOverview gives a flat
 * row of figures; the other three builders each give a Block, with totals on top and sections of
 * lines below, where a line may be split into parts. Totals come from the reply and are not added
 * up from the lines, so the two can differ.
 */
import type { BossTotals, DiggerTotals, MuckTypeLoads, ReleaseTotals } from '@/api/endpoints/siteBoss'
import { quantity } from '@/components/statistics/sites/quantity'
import { listOf, type Id } from '@/utils/loose'

/** A name with its trucks, and what they are made of. */
interface Line {
  name: string
  count: string
  parts?: Line[]
}

export interface Block {
  title: string
  totals: string[]
  /** Each says "暂无数据" without lines. */
  sections: { head?: Line; lines: Line[] }[]
}

/**
 * A missing count reads 0车, so that no "undefined" reaches the page.
 */
const trucks = (count?: Id) => `${count || 0}车`

/**
 * Volume and weight go through quantity, which gives two decimals, as in 12.50, and 0 for a
 * missing or negative amount. The other three values are passed on as they come.
 */
export const dataOverview = (data: BossTotals) => [
  { value: data.projectCount, label: '开工数' },
  { value: data.total, label: '完成工单数' },
  { value: data.carCount, label: '运土车辆数' },
  { value: quantity(data.carHopperSum), label: '总土方量(方)' },
  { value: quantity(data.carWeightSum), label: '总重量(吨)' },
]

export function placeStat({ muckplaceCount, assignCount, muckplaceCountArr }: ReleaseTotals): Block {
  const lines = listOf(muckplaceCountArr).map(({ muckplace, count }) => ({
    name: muckplace ?? '',
    count: trucks(count),
  }))
  const totals = [`渣土场数：${muckplaceCount || 0}个`, `工单数：${trucks(assignCount)}`]
  return { title: '指定渣土场', totals, sections: [{ lines }] }
}

/**
 * Nests one level deeper than the other blocks: each muck type is a line and the fleets that
 * carried it are its parts. A load without a fleet name appears under unnamedFleet, which differs
 * between the shifts.
 */
const shift = (name: string, total: Id | undefined, types: MuckTypeLoads[], unnamedFleet: string) => ({
  head: { name, count: `合计 ${trucks(total)}` },
  lines: types.map((type) => ({
    name: type.mucktype ?? '',
    count: trucks(type.count),
    parts: listOf(type.car_company_count_arr).map(({ car_company, count }) => ({
      name: car_company || unnamedFleet,
      count: trucks(count),
    })),
  })),
})

export const workTypeStat = (data: ReleaseTotals): Block => ({
  title: '班次合计',
  totals: [`工单数：${trucks(data.allCount)}`],
  sections: [
    shift('白班', data.dayCount, listOf(data.dayMucktypeCount), '临时车队'),
    shift('晚班', data.nightCount, listOf(data.nightMucktyptCount), '临时车'),
  ],
})

/** A site names its own excavators; those of excavator bosses have numbers, and count loadings. */
const machineKinds = {
  own: { title: '挖机名称', totals: [], orders: '工单', field: 'digger_name' },
  ofBosses: { title: '挖机编号', totals: ['挖机老板创建的挖机'], orders: '装车单', field: 'name' },
} as const

export function digMachineStat(data: DiggerTotals, kind: keyof typeof machineKinds = 'own'): Block {
  const { title, totals, orders, field } = machineKinds[kind]
  const head = { name: `${title}：${data.diggerTotal || 0}`, count: `${orders}：${data.orderTotal || 0}` }
  // The kind decides which name of the same digger_info is shown: with digger_name 大黄 and name
  // A01, "own" shows 大黄 and "ofBosses" A01.
  const lines = listOf(data.diggerList).map(({ digger_info, total }) => ({
    name: digger_info?.[field] ?? '',
    count: trucks(total),
  }))
  // The totals in machineKinds are readonly through "as const", and Block wants a mutable array,
  // hence the copy.
  return { title, totals: [...totals], sections: [{ head, lines }] }
}
