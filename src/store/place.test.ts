/*
 * Runs the dumping site stores against a simulated server, native app and device sockets. The
 * cases cover the order of the site lists, the stored site and duty, and answers that arrive after
 * the state has moved on. Many of them start an action without waiting, change the store, and then
 * check which value has won.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { closeDeviceSocketsExcept } from '@/api/deviceSockets'
import { latestSocket, liveSockets, useTestSockets } from '@/api/testSocket'
import { Role } from '@/utils/roles'
import { simulate } from '../../sim/testPlatform'
import { storedPlace, usePlaceStore } from './place'
import { usePlaceAdminStore } from './placeAdmin'
import { usePlaceBossStore } from './placeBoss'

const asker = { userId: 8, roleId: Role.placeAdmin }
const titles = (sites: { title: string }[]) => sites.map(({ title }) => title).join('')
/**
 * Mixes numbers, text and absent members on purpose. D started at 09:00 and B at 08:00, so the
 * boss sees D, then B, then A and C, which have no start.
 */
const sites = [
  { id: 1, title: 'A', todayCount: 0, trvCount: 2 },
  { id: 2, title: 'B', todayCount: '3', startTime: '2026-05-01 08:00' },
  { id: 3, title: 'C' },
  { id: 4, title: 'D', todayCount: 1, startTime: '2026-05-01 09:00' },
]

afterEach(() => {
  closeDeviceSocketsExcept()
  vi.unstubAllGlobals()
})

test('the boss sees the sites of the day by their latest start, and the idle ones last', async () => {
  simulate({ role: Role.placeBoss }).on('/api/place/list', () => ({ status: 0, data: sites }))
  await usePlaceBossStore().AC_Place_getProjectList_boss(asker)
  expect(titles(usePlaceBossStore().projectList)).toBe('DBAC')
})

// On duty at '3', site C moves to the front although its id is the number 3. Site 9 is not in the
// list, so the duty is emptied.
test.each([
  ['3', 'CBDA', '3'],
  [9, 'BDAC', ''],
])(
  'on duty at %s, an administrator has the list %s, whatever a late copy says',
  async (projectId, order, duty) => {
    const { on } = simulate({ role: Role.placeAdmin })
    // The native copy of the list is empty and comes after 20 ms. The wait of 40 ms below lets it
    // arrive before the order is checked, otherwise the test would pass without trying it.
    const copy = new Promise((resolve) => setTimeout(resolve, 20, { status: '0', data: { value: '[]' } }))
    on('/api/place/list', () => ({ status: 0, data: sites }))
    on('getData', () => copy)
    await usePlaceStore().AC_Place_toWork({ projectId })
    await usePlaceAdminStore().AC_Place_getProjectList_admin(asker)
    await new Promise((resolve) => setTimeout(resolve, 40))
    expect(titles(usePlaceAdminStore().projectList)).toBe(order)
    expect(usePlaceStore().working.projectId).toBe(duty)
  },
)

test('a site that was chosen from an old list gets its new settings, also after a restart', async () => {
  const { on } = simulate({ role: Role.placeAdmin })
  const site = (camera: number) => ({ id: 3, title: 'C', config: { InAndOutConfig: { camera } } })
  on('/api/place/list', () => ({ status: 0, data: [site(2)] }))
  const [place, admin] = [usePlaceStore(), usePlaceAdminStore()]
  // The phone still holds camera 0 while the server's list says 2. Both the settings in use and
  // the stored site must end at 2, as a restart reads the stored one.
  place.MU_Place_setSelectedProject(site(0))
  await place.AC_Place_toWork({ projectId: 3 })
  admin.loadSettings()
  await admin.AC_Place_getProjectList_admin(asker)
  expect(admin.config.camera).toBe(2)
  expect(storedPlace()).toEqual(site(2))
})

test('a user who is not on the white list is refused by a successful reply', async () => {
  simulate({ role: Role.placeBoss }).on('/api/ticket/getUserAccess', () => ({
    status: 0,
    data: { isWhite: false },
  }))
  await expect(usePlaceBossStore().AC_Place_verifyWhiteUser({ userId: 7 })).rejects.toMatchObject({
    status: 0,
  })
})

test('a ticket that is found after the next truck has come is not taken', async () => {
  const { on } = simulate({ role: Role.placeAdmin })
  on('/api/ticket/getOne', () => ({ status: 0, data: { id: 1 } }))
  const admin = usePlaceAdminStore()
  // Not awaited, so the ticket is emptied while the request is still running. The second lookup
  // runs undisturbed and shows that the same answer is otherwise taken.
  const lookup = admin.AC_Place_ticketGetOne({ serialNumber: 'A' })
  admin.MU_Place_setUseTicketInfo({})
  await lookup
  expect(admin.useTicketInfo).toEqual({})
  await admin.AC_Place_ticketGetOne({ serialNumber: 'A' })
  expect(admin.useTicketInfo).toEqual({ id: 1 })
})

type Place = ReturnType<typeof usePlaceStore>
const stored = (value: string) => ({ status: '0', data: { value } })

// Each row gives the browser's value, the native reply, what happens during the read, and the
// state expected at the end. In the third row the site changes to 2, so the native '1' read for
// site 1 is dropped and the browser's '0' stands.
test.each<[string, string, object, (place: Place) => unknown, boolean]>([
  ['the phone wins', '0', stored('1'), () => {}, true],
  ['a failed read means off', '1', { status: '1' }, () => {}, false],
  ['not for another site', '0', stored('1'), (place) => (place.project = { id: 2 }), false],
  ['not over a newer choice', '0', stored('0'), (place) => place.AC_Place_set_DMC('1'), true],
])('the barrier switch: %s', async (_, inBrowser, reply, meanwhile, isOn) => {
  simulate({ role: Role.placeAdmin }).on('getData', () => reply)
  localStorage.setItem('DMC_CUT_1', inBrowser)
  const place = usePlaceStore()
  place.project = { id: 1 }
  // The read starts first and runs up to its wait for the native store; the change then falls in
  // between.
  await Promise.all([place.AC_Place_get_DMC(), meanwhile(place)])
  expect(place.DMC_status).toBe(isOn)
})

test('the link reads the last entry weighbridge, until it is switched off', async () => {
  useTestSockets()
  const getWeight = vi.fn()
  vi.stubGlobal('getWeight', getWeight)
  const place = usePlaceStore()
  place.AC_place_admin_connect_wagonIn()
  expect(place.placeWagonIn.statusText).toBe('ip不存在')

  // Both entries are entry weighbridges; the last one counts, and its spaces must go before the
  // address is used.
  const equipConfig = ['10.0.0.1', ' 10.0.0.2 '].map((IP) => ({ mode: 'approachBridge' as const, IP }))
  place.project = { id: 1, config: { equipConfig } }
  place.AC_place_admin_connect_wagonIn()
  expect(liveSockets()).toEqual(['ws://10.0.0.2:6432'])
  // The zero frame leads to no call. The others give one call with the text as it came, of type
  // '6', and one with the number 12345, of type '7'.
  for (const frame of ['+0000000', '+0123450', { text: async () => '+0123450' }])
    latestSocket().receive(frame)
  await vi.waitFor(() =>
    expect(getWeight.mock.calls.flat()).toEqual([
      { type: '6', weight: '+0123450', connect: true },
      { type: '7', weight: 12345, connect: true },
    ]),
  )
  place.MU_Place_get_WagonStatus(true)
  // true is not the text '1', so the scale does not count as lost. The link keeps tons: 12345 kg
  // reads as 12.345.
  expect([place.placeWagonIn.weight, place.isScaleLost]).toEqual([12.345, false])

  // Switching off resets the weight; connecting again with the switch off leaves no socket open.
  place.AC_place_admin_set_colseConnect({ key: 'placeWagonIn', value: true })
  place.AC_place_admin_connect_wagonIn()
  expect(place.placeWagonIn).toMatchObject({ statusText: '连接已断开', weight: 0 })
  expect(liveSockets()).toEqual([])
})
