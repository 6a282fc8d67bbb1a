/*
 * Checks which facts a card order shows and which photos it has, with few fields set per case.
 */
import { expect, test } from 'vitest'
import type { FuelCardOrder } from '@/api/endpoints/oil'
import { cardFacts, photosOf } from './cardOrder'

/**
 * Lays the given fields over a minimal order paid by card and maps label to value, after dropping
 * the facts left out as false.
 */
function factsOf(order: Partial<FuelCardOrder>, withPrices = true) {
  const facts = cardFacts({ id: 1, pay_type: 1, create_time: '2026-03-05 08:00:00', ...order }, withPrices)
  return Object.fromEntries(facts.filter((fact) => !!fact).map(({ label, value }) => [label, value]))
}

// Only the labels named in a row are compared, so each row tests its own rule.
test.each([
  [{ status: 9 }, { 订单状态: [{ text: '已退款' }] }],
  [{ status: 0, manager: { username: '何小龙' } }, { 加油员: '' }],
  [
    { before_time: '2026-03-03 23:00:00', before_count: 14 },
    { 上次加油时间: '2天前', 上次加油产值: '14车' },
  ],
  [
    { machine_number: 'W3', before_count: 14 },
    { 上次加油时间: '0天前', 上次加油产值: '' },
  ],
  [
    { unit_price: 0, kilogram: '120.504', volume: '80.00' },
    { 油品单价: '0元/L', 行驶里程: '120.5km', 支付商品: '（80升）' },
  ],
  [
    { create_time: '', before_time: '2026-03-03 23:00:00' },
    { 支付时间: '-', 上次加油时间: '' },
  ],
  [{}, { 油品单价: '-元/L', 支付金额: '0元', 支付商品: '（-）' }],
])('%o shows %o', (order, facts) => expect(factsOf(order)).toMatchObject(facts))

test('an order paid in cash has no lines of a card, and prices can be hidden', () => {
  expect(Object.keys(factsOf({ pay_type: 3 }, false)).join()).not.toMatch(/油卡|上次|金额|单价/)
})

// Broken or empty JSON reads as no photos instead of throwing.
test.each(['{"carPlateImg":', '{}', 'null', ''])('the photos of %s are none', (img) => {
  expect(photosOf({ id: 1, img })).toEqual({ plate: [], scene: [] })
})
