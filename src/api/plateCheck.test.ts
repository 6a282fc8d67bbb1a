/*
 * Runs the plate check, the release count and the plate history against a simulated server and
 * phone. Both kinds of phone key contain the selected site from localStorage, so a site is set
 * before each test, and switching it hides what was stored for the other.
 */
import { beforeEach, expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../sim/testPlatform'
import {
  getReleasedPlateHistory,
  pushReleasedPlateHistory,
  recordPlateRelease,
  smartPlateCheck,
} from './plateCheck'

const check = '/api/order/plateNumberCheck'
const statistics = '/api/order/plateNumberStatistics'
const plate = '粤B12345'
const similar = ['粤B12845', '粤B12346']

beforeEach(() => localStorage.setItem('Project.Selected.id', '101'))

// Status 1 gives null whatever the list holds. Otherwise `preselected` is empty only if there are
// similar plates and no perfect match, so that the user has to choose.
test.each([
  ['a plate that the server knows', { status: 1, data: similar }, null],
  ['a doubtful one', { status: 0, data: similar }, { plateList: similar, preselected: '' }],
  [
    'a known one among similar ones',
    { status: 0, data: similar, is_perfect_match: 1 },
    { plateList: similar, preselected: plate },
  ],
  ['nothing similar', { status: 0, data: [] }, { plateList: [], preselected: plate }],
  ['no list', { status: -1, data: null }, { plateList: [], preselected: plate }],
])('the check of %s', async (_name, reply, doubt) => {
  simulate({ role: Role.siteAdmin }).on(check, () => reply)
  expect(await smartPlateCheck(plate)).toEqual(doubt)
})

test('without a network, or working offline, the plate stands as it was read', async () => {
  const { cut, calls } = simulate({ role: Role.siteAdmin })
  cut(check)
  const asRead = { plateList: [], preselected: plate }
  expect(await smartPlateCheck(plate)).toEqual(asRead)
  // With id 1 in `releaseMode`, `checkPlateOnline` returns null before it calls the server, which
  // ends in the same result as a failed call.
  localStorage.setItem('releaseMode', '{"title":"离线","id":1}')
  expect(await smartPlateCheck(plate)).toEqual(asRead)
  expect(calls(check)).toEqual([])
})

test('from its second release on, the phone knows a plate at that site', async () => {
  const { on, calls } = simulate({ role: Role.siteAdmin })
  // The server's count runs 1, 2. `recordPlateRelease` saves the plate on the phone from 2 on, so
  // the first release leaves it in doubt.
  let releases = 0
  on(statistics, () => ({ status: 0, data: ++releases }))
  on(check, () => ({ status: 0, data: similar }))

  await recordPlateRelease(plate)
  expect(await smartPlateCheck(plate)).not.toBeNull()
  await recordPlateRelease(plate)
  // The server would still answer with similar plates; null comes from the phone's entry, which is
  // read first.
  expect(await smartPlateCheck(plate)).toBeNull()
  expect(calls('saveData')).toHaveLength(1)
  localStorage.setItem('Project.Selected.id', '102')
  expect(await smartPlateCheck(plate)).not.toBeNull()
})

test('released plates: the newest first, each once, and no more than 200', async () => {
  const { phone } = simulate({ role: Role.siteAdmin })
  const key = 'OUT_HISTORY_CAR_PLATE_101'
  const store = (value: string) => phone.invoke('saveData', { key, value })

  // A stored text that is no list reads as an empty history, and the next push replaces it.
  await store('no list')
  expect(await getReleasedPlateHistory()).toEqual([])
  await pushReleasedPlateHistory(plate)
  expect(await getReleasedPlateHistory()).toEqual([plate])

  const many = Array.from({ length: 200 }, (_, i) => `粤A${10000 + i}`)
  await store(JSON.stringify(many))
  // This plate is in the list already, so it moves to the front and the length stays 200. The next
  // one is new and makes 201, so the oldest, 粤A10199, drops out.
  await pushReleasedPlateHistory(many[7])
  await pushReleasedPlateHistory(plate)
  const plates = await getReleasedPlateHistory()
  expect(plates.slice(0, 3)).toEqual([plate, many[7], many[0]])
  expect([plates.length, new Set(plates).size]).toEqual([200, 200])
})
