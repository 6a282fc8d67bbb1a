/*
 * Checks the dates of the overview's periods, the order in which a yard's form is judged, and how
 * a picked place becomes address fields.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { datesOf, periods } from './overview'
import { addressFields, verifyStatus, yardForm } from './yardForm'

afterEach(() => vi.useRealTimers())

test('on the 10th the past week is the 2nd to the 9th', () => {
  vi.setSystemTime('2026-03-10T09:00')
  expect(periods.map((period) => Object.values(datesOf(period)).join(' '))).toEqual([
    '2026-03-10 2026-03-10',
    '2026-03-09 2026-03-09',
    '2026-03-02 2026-03-09',
  ])
})

const saved = { title: '石岩砂石场', address: '深圳', detailed_address: '1号', lng: 113.9, lat: null }

// Each change is laid over the saved yard. The second title has four characters, one too few;
// undefined means that the form may be saved.
test.each([
  [{ title: '', address: '' }, '请输入项目名称'],
  [{ title: '石岩料场', address: '' }, '料场项目名称不少于5个汉字！'],
  [{ detailed_address: '' }, '请将项目地址补充完整！'],
  [{}, '暂无修改项！'],
  [{ detailed_address: '2号' }, undefined],
])('a yard changed by %o: %s', (change, problem) => {
  expect(verifyStatus({ ...yardForm(saved), ...change }, saved)).toBe(problem)
})

// The place lacks a latitude, which becomes an empty text and not "undefined".
test('a municipality is named once, and the street stands in for a missing township', () => {
  const place = {
    province: '上海市',
    city: '上海市',
    area: '浦东新区',
    address: '世纪大道1号',
    longitude: 121.5,
  }
  expect(addressFields(place)).toEqual({
    address: '上海市浦东新区',
    detailed_address: '世纪大道1号',
    lng: '121.5',
    lat: '',
  })
})
