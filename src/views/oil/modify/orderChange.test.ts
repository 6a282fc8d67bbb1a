/*
 * Checks the full and the short correction form against one order: when they count as unchanged,
 * which problem they report first, and what they send.
 */
import { expect, test } from 'vitest'
import { briefForm, changeOf as briefChange, problemOf } from './briefChange'
import { changeOf, contrast, formOf, vertify } from './orderChange'

/**
 * A supplementary order without a reason, urea or mileage, so the checks for missing values have
 * something to find.
 */
const order = {
  id: 7,
  type: 2,
  carnumber_type: 1,
  oilcar_sn: '01',
  manage_user_id_FK: 6,
  manage_name: '吴丽华',
  oil_amount: 100,
  oil_price: 7.5,
  oil_total: 750,
  work_time: '0',
}

// '750.00' equals 750 as a number, but the vehicle '1' differs from '01' because texts are
// compared as they are.
test.each([
  [{}, true],
  [{ oil_total: '750.00' }, true],
  [{ oilcar_sn: '1' }, false],
  [{ work_time: '3' }, false],
])('the form with %o is unchanged: %s', (typed, isSame) => {
  expect(contrast({ ...formOf(order), ...typed }, order)).toBe(isSame)
})

// An empty amount and a zero amount have different messages. The reason for the change is asked
// for before the one for the supplementary order.
test.each([
  [{ oil_amount: '' }, '录错', '请输入加油数量或尿素数量'],
  [{ oil_amount: '0' }, '录错', '加油数量和加尿素数量不能都为0'],
  [{}, ' ', '修改原因不能为空'],
  [{}, '录错', '补录原因不能为空'],
  [{ replenish_reason: '没电' }, '录错', undefined],
])('a change %o for the reason "%s"', (typed, reason, problem) => {
  expect(vertify({ ...formOf(order), ...typed }, reason, order)).toBe(problem)
})

// The order has no urea total or mileage; the form holds them as empty strings, and they become 0.
test('what is empty goes out as 0', () => {
  expect(changeOf(formOf(order), '录错', order)).toMatchObject({ urea_total: 0, mileage: 0, work_time: '0' })
})

// Each row passes the checks of the rows before it and fails at the next one.
test.each([
  [{ urea: '' }, '内容不能为空'],
  [{ fuel: '100.0' }, '没有修改任何数据'],
  [{ fuel: '0' }, '请输入修改原因'],
  [{ fuel: '0', reason: '录错' }, '请输入加油数量或尿素数量'],
])('the short form with %o says %s', (typed, problem) => {
  expect(problemOf({ ...briefForm(order), ...typed }, order)).toBe(problem)
})

// Usage '12' ends up as `work_time` since this vehicle goes by its number.
test('the short form sends the chosen attendant with his own id', () => {
  const form = { ...briefForm(order), manager: { id: 9, title: '张三' }, usage: '12', reason: '换班' }
  expect(problemOf(form, order)).toBeUndefined()
  expect(briefChange(form, order)).toMatchObject({ manage_user_id_FK: 9, oilcar_sn: '01', work_time: '12' })
})
