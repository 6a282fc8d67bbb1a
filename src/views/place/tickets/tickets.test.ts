/*
 * Pins the form rules, the print check and the money format with tables of cases. Several rows
 * break more than one rule at once, so they also fix which message comes first.
 */
import { expect, test } from 'vitest'
import { moneyFormat } from './batchFacts'
import { emptyForm, formatAmounts, validatorData } from './batchForm'
import { printFault } from './printRun'

// Above the cap gives the cap less one, exactly at the cap stays, and a zero or a lone point ends
// as an empty text.
test.each([
  [{ carHopper: '150', count: '10000.5', money: '100001' }, ['99', '9999', '99999']],
  [{ carHopper: '100', count: '10000', money: '.1a5..678' }, ['100', '10000', '15.67']],
  [{ carHopper: '0', count: '.', money: '012.' }, ['', '', '12']],
])('the amounts %o become %o', (typed, kept) => {
  const form = { ...emptyForm(), ...typed }
  formatAmounts(form)
  expect([form.carHopper, form.count, form.money]).toEqual(kept)
})

/**
 * Valid as it stands, so each row below changes just the fields it is about.
 */
const filled = {
  projectTitle: '滨江',
  purchaserName: '陈',
  mobile: '13800000001',
  carHopper: '18',
  count: '200',
  money: '15',
  ticketRemark: '',
}

test.each([
  [{}, '好土', undefined],
  [{ purchaserName: '', mobile: '1' }, '好土', '请输入购票人'],
  [{ mobile: '1', money: '' }, '好土', '手机号格式不正确'],
  [{}, '', '请选择或者输入土类型'],
  [{ count: '12.5' }, '', '土票数量请输入正确的格式，只能为整数！'],
  [{ count: '12.5', ticketRemark: '😀' }, '', '土票说明不能存在特殊符号或者表情，请正确填写'],
])('a new batch with %o and the soil type "%s": %s', (fields, soilType, fault) => {
  expect(validatorData({ ...filled, ...fields }, soilType)).toBe(fault)
})

// The second row starts above its end and still passes: each end is only compared with the batch,
// not with the other.
test.each([
  ['9', '100', '', undefined],
  ['20', '3', '', undefined],
  ['', '101', '', '打印的起始或结束票码不能为空'],
  ['1', '101', '😀', '打印的票码范围不在该批次的票码范围内'],
  ['1', '2', '😀', '打印备注不能存在特殊符号或者表情，请正确填写'],
])('printing %s to %s of 100 with the remark "%s": %s', (start, end, remark, fault) => {
  expect(printFault({ start, end, remark, copies: '1' }, { batch_number: '1', count: '100' })).toBe(fault)
})

test('amounts are grouped by thousands, with two decimals', () => {
  // The currency sign is dropped, 999.999 rounds up into the thousands, and a missing amount
  // counts as zero.
  expect([5000, '￥1234567.5', 999.999, undefined].map((amount) => moneyFormat(amount))).toEqual([
    '5,000.00',
    '1,234,567.50',
    '1,000.00',
    '0.00',
  ])
  // Zero and 21 decimals both fall back to two.
  expect([1, 4, 0, 21].map((decimals) => moneyFormat(1234.5, decimals))).toEqual([
    '1,234.5',
    '1,234.5000',
    '1,234.50',
    '1,234.50',
  ])
})
