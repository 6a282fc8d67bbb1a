/*
 * Checks the plain functions behind the release settings: the limits for abnormal releases, and
 * the templates on their way from draft to request. The cases mix numbers with numeric text, since
 * both forms have to be read alike.
 */
import { expect, test } from 'vitest'
import type { StoredSiteConfig } from '@/api/endpoints/project'
import type { SiteConfig } from '@/utils/config'
import * as limits from './abnormalLimits'
import { draftOf, findFault, inUseFirst, isComplete, requestOf, typedVolume } from './templates'

test.each([
  [{}, undefined],
  [{ timein: '5', searchTime: '5', abnormalDistance: '50' }, undefined],
  [{ timein: '4', searchTime: '9' }, '异常放行时间配置只支持5-30的正整数'],
  [{ timein: '31' }, '异常放行时间配置只支持5-30的正整数'],
  [{ searchTime: '2.5' }, '默认轨迹查询时间只支持1-5的正整数'],
  [{ abnormalDistance: '' }, '默认轨迹异常距离只支持5-50的正整数'],
])('the limits %j are refused with %s', (typed, fault) => {
  // Typed entries go over the defaults 30, 2 and 10, so a case tests only what it names; an empty
  // text counts as 0 and is below 5.
  expect(limits.findFault({ ...limits.limitsOf({}), ...typed })).toBe(fault)
})

test('limits are stored as numbers beside what the record holds; a stored 0 is no gap', () => {
  const stored: StoredSiteConfig = { in_out: { timein: '20', isDigger: 1 } }
  limits.setLimits(limits.limitsOf(stored))(stored)
  expect(stored).toEqual({
    in_out: { timein: 20, isDigger: 1 },
    track: { searchTime: 2, abnormalDistance: 10 },
  })
  expect(limits.limitsOf({ in_out: { timein: 0 } }).timein).toBe(0)
})

const night = {
  id: 1,
  title: '夜间',
  carhopper: '18',
  muckplace: { id: 11, title: '北场' },
  mucktype: { id: 12, title: '黄土' },
  digger_list: { id: 13, digger_name: '1号' },
}
const settings = (on: object) => on as SiteConfig['in_out']

test.each([
  [{}, { slag_type: 1, soil_type: '1', isDigger: 1 }, true],
  [{}, { car_company: 1 }, false],
  [{ title: ' ' }, {}, false],
  [{ carhopper: '' }, {}, false],
])('a template with %j at a site with %j is complete: %s', (change, on, expected) => {
  // night has no car team, so a site that asks for one finds it incomplete; a title of blanks
  // counts as empty.
  expect(isComplete(draftOf({ ...night, ...change }), settings(on))).toBe(expected)
})

test.each([
  [night, undefined],
  [{ ...night, id: 2, title: '夜间 ' }, '自动放行配置名称重复!'],
  [{ id: 2, title: '夜间' }, '至少需要一个配置项'],
])('saving %j is refused with %s', (template, fault) => {
  expect(findFault(draftOf(template), [night])).toBe(fault)
})

test('a template sends what the site asks for', () => {
  // The muck type isn't asked for, so it is left out although night has one; the car team is asked
  // for but empty, so it adds no key.
  const request = requestOf(draftOf(night), settings({ slag_type: 1, car_company: 1, isDigger: 1 }))
  expect(request).toEqual({
    id: 1,
    title: '夜间',
    isOpening: 1,
    carhopper: '18',
    muckPlaceId: 11,
    diggerId: 13,
  })
})

test('templates in use come first, the last of them at the top', () => {
  // The position serves as id: 1 and 3 are in use and come out reversed, then 0 and 2 keep their
  // order.
  const templates = [0, 1, 0, '1'].map((isOpening, id) => ({ id, title: '', isOpening }))
  expect(inUseFirst(templates).map(({ id }) => id)).toEqual([3, 1, 0, 2])
})

test.each([
  ['007.555', '7.55'],
  ['00.5', '0.5'],
  ['.5.5方', '5.5'],
  ['150', '100'],
])('the volume %s is kept as %s', (typed, kept) => expect(typedVolume(typed)).toBe(kept))
