import dayjs from 'dayjs'
import { closeDialog } from 'vant'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { saveNativeJSON } from '@/api/nativeStore'
import { Role } from '@/utils/roles'
import { excavatorsOf, openShift } from '../../../sim/data/excavators'
import { simulate } from '../../../sim/testPlatform'
import { useUserStore } from '@/store/user'
import { timeText } from '@/utils/time'
import { useDigMachineStore } from '.'
import { withTotal } from './machineWork'

const TRACK = '/diggerapi/digger/uploadTrack'
const CLOCK_OFF = '/diggerapi/digger/downAttendance'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 12, 10) }))
afterEach(() => {
  closeDialog()
  vi.useRealTimers()
})

const pass = (minutes = 0) => vi.advanceTimersByTimeAsync(minutes * 60000 + 1000)

const shiftSince = (minutes: number, more = {}) => ({
  id: 88,
  diggerId: 701,
  project_id_FK: 105,
  start_time: timeText(dayjs().subtract(minutes, 'minute')),
  ...more,
})

async function asDriver() {
  const sim = simulate({ role: Role.diggerDriver })
  await Promise.all([useUserStore().GetInfo(), pass()])
  useUserStore().SET_SELECTED_ROLE(Role.diggerDriver)
  return { sim, store: useDigMachineStore() }
}

test('the position goes once a minute, however often the upload is started, until the shift ends', async () => {
  const { sim, store } = await asDriver()
  store.AC_Dig_workingStatus(shiftSince(5, { initFlag: 'truck' }))
  store.AC_Dig_workingStatus(shiftSince(5, { flagType: 'truck' }))
  await pass()
  expect(sim.calls(TRACK)).toEqual([])
  await pass(2)
  const sent = { userId: 10, roleId: 10, diggerId: 701, data: { lat: 22.5431, lon: 114.0579 } }
  expect(sim.calls(TRACK)).toMatchObject([{ params: sent }, { params: sent }])

  store.AC_Dig_workingStatus()
  await pass(3)
  expect(sim.calls(TRACK)).toHaveLength(2)
  expect([store.timer, localStorage.getItem('diggerWorking')]).toEqual([undefined, '{}'])
})

test('the upload goes on when the driver signs in anew', async () => {
  const { sim, store } = await asDriver()
  const { info } = useUserStore()
  store.AC_Dig_workingStatus(shiftSince(5, { initFlag: 'truck' }))
  await pass()
  useUserStore().CLEAR_INFO()
  await pass(2)
  expect(sim.calls(TRACK)).toEqual([])
  useUserStore().SET_INFO(info)
  store.followUser()
  await pass(2)
  expect(sim.calls(TRACK)).toHaveLength(2)
})

test.each([
  [{ status: -1 }, 1],
  [{ status: '0', data: 0 }, 0],
])('with the permission %o, %i positions are sent', async (reply, count) => {
  const { sim, store } = await asDriver()
  sim.on('isGranted', () => reply)
  store.MU_SET_WORKING(shiftSince(5, { initFlag: 'truck' }))
  await pass(1)
  expect(sim.calls(TRACK)).toHaveLength(count)
})

test('the next user of the phone inherits neither the shift nor its upload', async () => {
  const { sim, store } = await asDriver()
  store.MU_DIGGER_INFO({ id: 1, digger_id: 701 })
  store.MU_SET_WORKING(shiftSince(5, { initFlag: 'truck' }))
  await pass()
  useUserStore().SET_INFO({ id: 31, token: 'token-31' })
  await pass(2)
  store.followUser()
  expect(sim.calls(TRACK)).toEqual([])
  expect([store.WorkingInfo, store.diggerInfo, store.getDataFlag]).toEqual([{}, {}, true])
})

test('after 22 hours a shift is ended once, on its own site, and its stages go with it', async () => {
  const { sim, store } = await asDriver()
  store.MU_DIGGER_INFO({ id: 3, digger_id: 703, buildingproject_related: { id: 101 } })
  store.AC_Dig_workingStatus(shiftSince(1320))
  store.AC_setstaging({ type: true, data: { workStartTime: 'morning' } })
  await pass()
  expect(sim.calls(CLOCK_OFF)).toEqual([])

  const forgotten = shiftSince(1321)
  store.AC_Dig_workingStatus(forgotten)
  store.AC_Dig_workingStatus(forgotten)
  await pass()
  const endTime = timeText(dayjs(forgotten.start_time).add(22, 'hour'))
  expect(sim.calls(CLOCK_OFF)).toMatchObject([{ params: { projectId: 105, autoOff: 1, endTime } }])
  expect(document.body.textContent).toContain('上班时间已超过22小时，将强制下班。')
  expect([store.WorkingInfo, store.stagingType, store.stagingData]).toEqual([{}, false, []])
  const drivers = store.diggerList.map(({ work_status_related }) => work_status_related?.user_id_FK)
  expect(drivers.filter(Boolean), 'his machines show him off duty').toEqual([31])
  expect(sim.calls('removeData').map(({ params }) => params)).toEqual([
    { key: '10_88stagingType' },
    { key: '10_88stagingData' },
  ])
})

const hoursAhead = (hours: number) => () => ({
  status: 0,
  data: { serverTime: timeText(dayjs().subtract(hours, 'hour')) },
})

test.each([
  ['is a day ahead', hoursAhead(24), hoursAhead(0)],
  ["can't be checked, without a network,", () => Promise.reject(new Error('Network Error')), hoursAhead(0)],
  ['is a day ahead', hoursAhead(24), () => ({ status: 0, data: null })],
  ['is a day ahead', hoursAhead(24), () => ({ status: -3, errmsg: '车辆不存在' })],
])('a clock that %s ends no shift until the server no longer contradicts it: %#', async (_, answer, next) => {
  const { sim, store } = await asDriver()
  sim.on('/api/order/latestTime', answer)
  const shift = shiftSince(1500)
  store.AC_Dig_workingStatus(shift)
  await pass()
  expect([sim.calls(CLOCK_OFF), store.WorkingInfo.id]).toEqual([[], 88])

  sim.on('/api/order/latestTime', next)
  store.AC_Dig_workingStatus(shift)
  await pass()
  expect(sim.calls(CLOCK_OFF)).toHaveLength(1)
  expect(store.WorkingInfo).toEqual({})
})

test('a driver who clocks off during the check of the clock is not clocked off again', async () => {
  const { sim, store } = await asDriver()
  const answer = sim.hold('/api/order/latestTime')
  store.AC_Dig_workingStatus(shiftSince(1500))
  await pass()
  store.AC_Dig_workingStatus()
  answer()
  await pass()
  expect(sim.calls(CLOCK_OFF)).toEqual([])
})

test('a forced clock-off that is lost leaves the shift, and is tried again', async () => {
  const { sim, store } = await asDriver()
  const forgotten = shiftSince(1400)
  for (const [network, id] of [
    ['off', 88],
    ['fine', undefined],
  ] as const) {
    sim.world.phone.network = network
    store.AC_Dig_workingStatus(forgotten)
    await pass()
    expect(store.WorkingInfo.id).toBe(id)
  }
})

test('a new stage closes the one before, and both come back from the phone', async () => {
  const { store } = await asDriver()
  store.AC_Dig_workingStatus(shiftSince(5))
  store.AC_setstaging({ data: { workStartTime: 'a' } })
  store.AC_setstaging({ type: true, data: { workStartTime: 'b' }, lastStageData: { hours: '1.50' } })
  store.AC_resetStaging()
  await Promise.all([store.AC_getAppData(), pass()])
  expect(store.stagingType).toBe(true)
  expect(store.stagingData).toEqual([{ workStartTime: 'a', hours: '1.50' }, { workStartTime: 'b' }])
})

test("the driver's machines come first; without any he is off duty", async () => {
  const { store } = await asDriver()
  const machine = (id: number, user_id_FK?: string) => ({
    id,
    digger_id: String(id),
    work_status_related: { user_id_FK },
  })
  store.MU_SET_WORKING(shiftSince(5))
  store.MU_Digger_set_diggerList([machine(1), machine(2, '31'), machine(3, '10'), machine(701)])
  expect(store.diggerList.map(({ id }) => id)).toEqual([3, 701, 2, 1])
  expect(store.WorkingInfo.id).toBe(88)
  store.MU_Digger_set_diggerList([machine(1)])
  expect(store.WorkingInfo).toEqual({})
})

test('a driver whose machine is the eleventh finds it, and keeps his shift', async () => {
  const { sim, store } = await asDriver()
  const { machines } = excavatorsOf(sim.world)
  for (let id = 711; id < 721; id++) machines.unshift({ id, number: `C${id}` })
  store.MU_SET_WORKING(shiftSince(5))
  const read = () =>
    Promise.allSettled([store.AC_Dig_getDiggerList({ userId: 10, page: 1, pageSize: 10 }), pass()])

  sim.on('/diggerapi/digger/workList', (query, usual) =>
    (query as { page: number }).page === 1 ? usual() : Promise.reject(new Error('Network Error')),
  )
  await read()
  expect([store.diggerList.length, store.WorkingInfo.id], 'the second page got lost').toEqual([10, 88])

  sim.on('/diggerapi/digger/workList', (_query, usual) => usual())
  await read()
  expect(store.diggerList.map(({ digger_id }) => digger_id)).toHaveLength(15)
  expect([store.diggerList[0].digger_id, store.WorkingInfo.id]).toEqual([701, 88])
})

test('few machines are there after one answer', async () => {
  const { sim, store } = await asDriver()
  await Promise.all([store.AC_Dig_getDiggerList({ userId: 10, page: 1, pageSize: 10 }), pass()])
  expect(store.diggerList).toHaveLength(5)
  expect(sim.calls('/diggerapi/digger/workList')).toHaveLength(1)
})

test('a shift that the native app has noted counts only until the server tells', async () => {
  const { sim, store } = await asDriver()
  const readNote = () => Promise.all([store.AC_get_DiggerWorkStatus().catch(() => {}), pass()])
  await Promise.all([saveNativeJSON('dig.WorkingInfo_10', shiftSince(30 * 60)), pass()])
  sim.world.phone.network = 'off'
  await readNote()
  expect(store.WorkingInfo.id).toBe(88)

  sim.world.phone.network = 'fine'
  await Promise.all([store.findShift({ userId: 10, roleId: 10 }), pass()])
  const { id } = openShift(sim.world, { userId: 10 })!
  await readNote()
  expect(store.WorkingInfo.id).toBe(id)
})

const day = (n: number) => ({
  idle_time: n,
  total_time: `${3 * n}`,
  working_time: 2 * n,
  work_records: `[${n}]`,
})

test.each([
  [{ start: day(1) }, { working_time: 2, work_records: [1] }],
  [
    { start: day(1), end: day(2) },
    { idle_time: 3, total_time: 9, working_time: 6, work_records: [1, 2] },
  ],
  [
    { start: {}, end: day(2) },
    { working_time: 4, work_records: [2] },
  ],
])("a machine's work is summed over the days of a shift: %#", (days, total) => {
  expect(withTotal(days).total).toMatchObject(total)
})
