/*
 * Runs orderPrice over a small price table, by volume and by weight, with the odd inputs that
 * forms and server deliver. An order is a zeroRecord, which is by volume, overlaid with the row's
 * fields.
 */
import { expect, test } from 'vitest'
import { orderPrice } from './orderPrice'
import { zeroRecord } from './releaseOrder'

/**
 * Under 1 a price hangs on place, muck and hopper size; under 2 only on place and muck, per ton.
 */
const prices = {
  1: {
    龙华渣土场: { 黄土: { '10.6': { price: '280' }, '18': { price: 450 } } },
    自倒: { 黄土: { '18': { price: 300 } } },
  },
  2: { 龙华渣土场: { 黄土: { price: '0.1' }, 石头: { price: 'x' } } },
}
const toPlace = { isAssign: 1, muckplace: '龙华渣土场', mucktype: '黄土' }
const inTons = { ...toPlace, unitType: 2 }

// The cent row: 30.25 − 12.1 = 18.15 tons at 0.1 make 1.815, which must become 1.82 and not 1.81.
test.each([
  ['a hopper size as the server writes it', { ...toPlace, carhopper: '10.60' }, 280],
  ['self dump, though a place was chosen before', { ...toPlace, isAssign: '0', carhopper: 18 }, 300],
  ['no hopper size yet', { ...toPlace, carhopper: 0 }, 0],
  ['no muck type', { ...toPlace, mucktype: undefined, carhopper: 18 }, 0],
  ['a size without a price', { ...toPlace, carhopper: 20 }, 0],
  ['tons, to the cent', { ...inTons, in_weight: '12.1', out_weight: 30.25 }, 1.82],
  ['weights the wrong way round', { ...inTons, in_weight: 30, out_weight: 10 }, 2],
  ['tons, not weighed at entry', { ...inTons, in_weight: '', out_weight: '20' }, 2],
  ['a price that is no number', { ...inTons, mucktype: '石头', out_weight: 20 }, 0],
])('%s', (_case, order, price) => {
  expect(orderPrice(prices, { ...zeroRecord(), ...order })).toBe(price)
})
