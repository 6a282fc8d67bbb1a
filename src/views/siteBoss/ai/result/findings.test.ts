/*
 * Pins how a check's reply is read: the overall score, the kind it opens on, the evidence for each
 * kind and the query for the track. The samples hold only the fields that matter to a case, so
 * they also show what happens when the rest is absent.
 */
import { expect, test } from 'vitest'
import type { Finding, OrderCheckDetail } from '@/api/endpoints/orderCheck'
import { checkTrackQuery } from './checkTrack'
import { evidenceOf, firstKind, isGenuine, Kind, scoreOf } from './findings'

const exit: OrderCheckDetail = { car_plate_number: '粤B12345', finish_time: '2024-03-01 23:30:00' }

// Exactly 60% isn't enough. A score without a figure parses to NaN, which fails the comparison
// too.
test.each([
  ['真实性60.5%', '60.5%', true],
  ['真实性60%', '60%', false],
  ['真实性未知', '未知', false],
  [undefined, '', false],
])('the score %s reads "%s"', (res, score, passed) => {
  const detail = { ai_check_res: { out_img: { result: { res } } } }
  expect([scoreOf(detail), isGenuine(detail)]).toEqual([score, passed])
})

// Only the first title is looked up; a known one behind an unknown one doesn't count.
test.each([
  [['无轨迹', '定位异常'], 3],
  [['超速', '定位异常'], undefined],
  [[], undefined],
])('findings %j open by the first title', (titles, kind) => {
  const detail_abnormal = titles.map((abnormal_title) => ({ abnormal_title, abnormal_type: 1 }))
  expect(firstKind({ detail_abnormal })).toBe(kind)
})

test('evidence comes from the finding of its own type, and is blank without one', () => {
  // One type is a number and the other a text, as either must match its kind.
  const detail_abnormal: Finding[] = [
    { abnormal_type: 4, content: { ai_check_car: '粤B12348', result: '车牌不一致' } },
    { abnormal_type: '5', content: { ai_check_car: '粤B12340', result: '真实性18%' } },
  ]
  const of = (kind: number) => evidenceOf(kind, { ...exit, detail_abnormal }, {})!
  const values = (kind: number) => of(kind).groups[0].facts.map(({ value }) => value)

  expect(of(Kind.疑似伪造工单)).toMatchObject({ lead: '真实性', verdict: '18%' })
  expect(values(Kind.疑似伪造工单)).toContain('粤B12340')
  // The finding exists but has no plate, hence undefined; the last value is the blank line that
  // stands above the photo.
  expect(values(Kind.疑似篡改车牌)).toEqual([undefined, '粤B12348', []])
  // No finding of this kind exists, so its line is blank, while the exit time comes from the order
  // itself.
  expect(values(Kind.频繁放行)).toEqual([[], exit.finish_time])
})

test('the track is that of the two hours after the exit, unless the server holds none', () => {
  const task = { project_id: 7 }
  expect(checkTrackQuery({ detail: exit, task })).toEqual({
    vclN: '粤B12345',
    qryBtm: '2024-03-01 23:30:00',
    qryEtm: '2024-03-02 01:30:00',
    projectId: 7,
  })
  expect(checkTrackQuery({ detail: { ...exit, track_in_db: '0' }, task })).toBeUndefined()
})
