/*
 * Holds as data what sets the four weighing forms apart, to be looked up by direction, step or
 * route name. A truck that brings material is weighed loaded first and empty second, one that
 * fetches it the other way round, so both directions share two records in opposite places.
 */
import { directionNames, type Direction } from '@/utils/yard'

const loaded = { truck: '重车', weight: 'weight_load', time: 'weight_load_time', by: 'manager_load' } as const
const empty = {
  truck: '空车',
  weight: 'weight_empty',
  time: 'weight_empty_time',
  by: 'manager_empty',
} as const

/** What differs between a truck that brings material and one that fetches it. */
export const directions = {
  in: {
    inOut: '1',
    word: directionNames.in,
    first: loaded,
    second: empty,
    forms: { first: '/scanInOut/warehouseScanIn', second: '/scanInOut/warehouseScanInReplenish' },
    actions: { first: 'AC_Ware_inOrderCreateOrder', second: 'AC_Ware_inOrderSupplyInfo' },
  },
  out: {
    inOut: '2',
    word: directionNames.out,
    first: empty,
    second: loaded,
    forms: { first: '/scanInOut/warehouseScanOut', second: '/scanInOut/warehouseScanOutReplenish' },
    actions: { first: 'AC_Ware_outOrderCreateOrder', second: 'AC_Ware_outOrderSupplyInfo' },
  },
} as const

/** The first weighing makes the order, the second one completes it. */
export type Step = 'first' | 'second'

/**
 * The pair selects the rest: 'in' with 'second' leads to the action AC_Ware_inOrderSupplyInfo.
 */
export interface Form {
  direction: Direction
  step: Step
}

/** By route name. */
export const weighings: Record<string, Form> = {
  warehouseScanIn: { direction: 'in', step: 'first' },
  warehouseScanOut: { direction: 'out', step: 'first' },
  warehouseScanInReplenish: { direction: 'in', step: 'second' },
  warehouseScanOutReplenish: { direction: 'out', step: 'second' },
}

/**
 * The title doubles as the id, so rewording one also changes the value that is chosen.
 */
export const settlements = ['土票', '收现', '欠票', '签单'].map((title) => ({ id: title, title }))

/**
 * The id 0 is falsy, so compare it rather than test it for truth.
 */
export const inspections = [
  { id: 1, title: '已检验' },
  { id: 0, title: '未检验' },
]
