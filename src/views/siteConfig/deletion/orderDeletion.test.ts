/*
 * Checks the rules for deleting a site's orders: which are refused, which await review, what the
 * history tells about a deletion and how the question is worded. Each test changes a few fields of
 * one finished order.
 */
import { expect, test } from 'vitest'
import type { SiteOrder } from '@/api/endpoints/order'
import { simulate } from '../../../../sim/testPlatform'
import { orderDeletion } from './orderDeletion'

/**
 * The stub stands in for the request to the boss, which none of these tests sends.
 */
const deletion = (showsDeleted: boolean) =>
  orderDeletion(showsDeleted, async () => ({ status: 0, data: null }))

const order = (fields: Partial<SiteOrder>): SiteOrder => ({
  id: 1,
  order_sn: 'A',
  car_plate_number: '粤B1',
  status: 4,
  create_time: '2026-03-02 08:00:00',
  finish_time: '2026-03-02 08:30:00',
  ...fields,
})
const step = (operation_type: number, username: string, operation_remark?: string) => ({
  operation_type,
  operator: { username },
  operation_remark,
})

// Both flags must be zero, as number or text. The last case lacks one flag and is refused like a
// settled order.
test.each([
  [{ finance_done: '0', finance_muckpalce_done: 0 }, undefined],
  [{ finance_done: 1, finance_muckpalce_done: 0 }, '已结算工单不可删除'],
  [{ finance_done: 0 }, '已结算工单不可删除'],
])('an order with %j is refused with %s', (flags, refusal) => {
  expect(deletion(false).refusal!(order(flags))).toBe(refusal)
})

test.each([
  [undefined, 'deletable'],
  [[], 'deletable'],
  [{ id: 3 }, 'inReview'],
])('with the request %j an order is %s', (apply_related, state) => {
  expect(deletion(false).state(order({ apply_related }))).toBe(state)
})

// In the second case the system's step 9 comes last: it replaces the reason given in step 7, and
// leaves the deleter and the exit time blank.
test.each([
  [[step(3, '甲', '改价'), step(7, '乙', '重复')], { 删除人: '乙', 删除原因: '重复', 出场: '08:30:00' }],
  [[step(7, '乙', '重复'), step(9, '丙')], { 删除人: undefined, 删除原因: '系统自动删除 ', 出场: '' }],
  [[], { 删除人: undefined, 删除原因: undefined }],
])('the last step of a history tells the deletion: %#', (operate_related, lines) => {
  const { left, right } = deletion(true).summary(order({ status: -1, operate_related }))
  expect(Object.fromEntries([...left, ...right].filter((line) => Array.isArray(line)))).toMatchObject(lines)
})

test.each([
  [4, '确认删除出场时间为2026-03-02 08:30:00\u00a0车牌号为粤B1\u00a0的工单吗？'],
  [1, '确认删除进场时间为2026-03-02 08:00:00\u00a0车牌号为粤B1\u00a0的工单吗？'],
])('the question about an order in status %i names its last time', (status, question) => {
  // Needed before question, which asks needsApproval about the current user. The expected texts
  // lack the sentence on approval, so the simulated user deletes directly.
  simulate()
  const segments = deletion(false).question(order({ status }))
  expect(segments.map((part) => (typeof part === 'string' ? part : part.text)).join('')).toBe(question)
})
