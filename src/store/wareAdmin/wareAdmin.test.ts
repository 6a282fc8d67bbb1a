/*
 * Runs the yard store against a simulated phone and server. Each test builds its own store with
 * atYard, scans trucks and then looks at what the phone was given or what the store holds. Several
 * tests hold back a reply with `hold` and release it later, because the rules at stake concern
 * order: a second truck scanned during a wait, a late material list, a phone copy that comes
 * before the server.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { simulate } from '../../../sim/testPlatform'
import type { YardOrder } from '@/api/endpoints/ware'
import { Role } from '@/utils/roles'
import { useWareAdminStore } from '.'
import type { Weighing } from './weighing'

const asker = { userId: 12, roleId: 12 }
const projectId = 601

/**
 * The stored texts must be in place before useWareAdminStore runs, as the state reads them when it
 * is created. A fresh Pinia keeps the tests from sharing a store.
 */
function atYard(stored: Record<string, string> = {}) {
  const sim = simulate({ role: Role.wareAdmin })
  localStorage.clear()
  for (const [key, text] of Object.entries({ TOKEN: 'token-12', ...stored })) localStorage.setItem(key, text)
  setActivePinia(createPinia())
  const ware = useWareAdminStore()
  ware.MU_Ware_set_selected_project({ id: projectId, project_id_FK: projectId, title: '石岩砂石料场' })

  // Begins a new record as a real scan does, then writes the given fields straight into it, past
  // the store's setters.
  function scan(plateNumber: string, fields: Partial<Weighing> = {}) {
    ware.AC_Ware_setOrderInfoByScan({ plateNumber, path: 'plate.png', isInit: true })
    Object.assign(ware.orderInfo, fields)
  }
  const handed = (method: string) => sim.calls(method).map(({ params }) => params as YardOrder)
  return { ...sim, ware, scan, handed }
}

// Unit 1 carries the weight, unit 2 the volume and unit 3 neither, though both measures are
// present each time. The first weight is the loaded one for "in" and the empty one for "out".
test.each([
  ['in', 1, { weightLoad: 30.48, volume: '' }],
  ['in', 2, { weightLoad: '', volume: '18' }],
  ['in', 3, { weightLoad: '', volume: '' }],
  ['out', 1, { weightEmpty: 30.48, volume: '' }],
] as const)('an %s order of unit %i carries %o', async (direction, unitId, measures) => {
  const { ware, scan } = atYard()
  scan('粤B12345', { unitId, volume: '18', extraImgPath: [{ url: '', path: 'body.png' }] })
  ware.MU_Ware_set_carWeight({ type: 'in', data: 30480 })
  // No number was fetched ahead, so a local one is made: LXD, the yard's id 601 as 0601, then
  // twelve digits.
  expect(await ware[`AC_Ware_${direction}OrderCreateOrder`]()).toMatchObject({
    ...measures,
    sn: expect.stringMatching(/^LXD0601\d{12}$/),
    img: '{"in":["plate.png"],"extraImgPath":["body.png"]}',
  })
})

test('the next truck never takes the number of an order that still waits for the phone', async () => {
  const { ware, scan, hold, handed } = atYard()
  const sn = await ware.AC_Ware_inGenSn({ projectId })
  const answer = hold('sgInOrder')
  // Both orders are under way before the phone answers. The first has taken the fetched number, so
  // the second must make a local one.
  const sent = ['粤B11111', '粤B22222'].map((plate) => {
    scan(plate)
    return ware.AC_Ware_inOrderCreateOrder()
  })
  answer()
  await Promise.all(sent)
  expect(handed('sgInOrder').map((order) => order.sn)).toEqual([sn, expect.stringMatching(/^LXD/)])
})

test('a refused order keeps its number for another try; an accepted one is not sent again', async () => {
  const { ware, scan, on, handed, calls } = atYard()
  const sn = await ware.AC_Ware_outGenSn({ projectId })
  // Given out one by one: the first try is refused, the second accepted with no data.
  const replies = [
    { status: '1', errmsg: '存储已满' },
    { status: '0', data: null },
  ]
  on('sgOutOrder', () => replies.shift())
  scan('粤B12345')
  await expect(ware.AC_Ware_outOrderCreateOrder()).rejects.toMatchObject({ errmsg: '存储已满' })
  await ware.AC_Ware_outOrderCreateOrder()

  // Fetched before the third try, to show that a try refused as already submitted gives this
  // number back.
  const next = await ware.AC_Ware_outGenSn({ projectId })
  await expect(ware.AC_Ware_outOrderCreateOrder()).rejects.toMatchObject({
    errmsg: expect.stringMatching(/已提交/),
  })
  // Two calls, not three: the third try never reached the phone, and the retry used the same
  // number as the refused one.
  expect(handed('sgOutOrder').map((order) => order.sn)).toEqual([sn, sn])
  expect(ware.sn.out[projectId]).toBe(next)
  // Also when the phone's reply holds no record.
  expect(JSON.stringify(calls('Print').map(({ params }) => params))).toContain(`工单号：${sn}`)
})

test("a second weighing completes its own truck's order, and a late lookup changes nothing", async () => {
  const { ware, scan, hold, handed } = atYard()
  const lookUp = () =>
    ware.AC_Ware_getInitInfo({ type: 1, projectId, plateNumber: ware.orderInfo.plateNumber })
  const answer = hold('/api/inOrder/getOrderByParams')
  scan('粤B6K218')
  // Asks about the first truck; the scan on the next line replaces its record before the answer is
  // released.
  const late = lookUp()
  scan('粤B22222')
  answer()
  expect(await late).toBeUndefined()
  expect(ware.orderInfo.weightIn).toBe('')
  // The second truck has no open order. As the late answer wasn't stored either, the second
  // weighing below finds no first one and is refused.
  await expect(lookUp()).rejects.toMatchObject({ status: -1 })
  await expect(ware.AC_Ware_inOrderSupplyInfo()).rejects.toMatchObject({
    errmsg: expect.stringMatching(/未找到/),
  })

  // The weight of the second weighing is entered before the lookup, which must fill in the first
  // weight, 38.6, beside it.
  scan('粤B6K218', { weightOut: 14.2 })
  const open = await lookUp()
  expect(ware.orderInfo.weightIn).toBe(38.6)
  await ware.AC_Ware_inOrderSupplyInfo()
  expect(handed('sgInSupplyInfo')).toMatchObject([{ sn: open?.sn, weightEmpty: 14.2 }])
  // The order is closed some time after the phone has taken it, so the lookup is repeated until it
  // finds nothing open.
  await vi.waitFor(() => expect(lookUp()).rejects.toMatchObject({ status: -1 }))
})

// The yard lists only 碎石 with id 7. A listed type takes that id, a foreign one gets -1, and a
// material already chosen stays although the foreign type is still offered.
test.each([
  { muck: '碎石', chosen: '', id: 7, offered: [7] },
  { muck: '淤泥', chosen: '', id: -1, offered: [-1, 7] },
  { muck: '淤泥', chosen: 7, id: 7, offered: [-1, 7] },
])('the muck type $muck with the material "$chosen" chosen gives $id', ({ muck, chosen, id, offered }) => {
  const { ware, scan } = atYard()
  ware.MU_Ware_setConfigList({ in: [{ id: 7, title: '碎石' }] })
  ware.MU_Ware_mergeMaterialList()
  scan('粤B12345', { materialId: chosen })
  // The id 99 must not turn up in any result.
  ware.MU_Ware_mergeMaterialList({ title: muck, id: 99 })
  expect(ware.orderInfo.materialId).toBe(id)
  expect(ware.mergeMaterialList.map((one) => one.id)).toEqual(offered)
})

// The second case moves from -1 to 7 once the yard's late list has the muck type; the third keeps
// the user's own choice.
test.each([
  { muck: '淤泥', late: '碎石', chosen: '', id: -1, offered: [-1, 7] },
  { muck: '淤泥', late: '淤泥', chosen: '', id: 7, offered: [7] },
  { muck: '淤泥', late: '碎石', chosen: '碎石', id: 7, offered: [-1, 7] },
  { muck: '', late: '', chosen: '', id: '', offered: [7] },
])('the muck type "$muck" survives a late list with "$late"', async ({ muck, late, chosen, id, offered }) => {
  const { ware, scan } = atYard()
  const answer = (material: string) => {
    const materials = { in: [{ id: 1, material_related: { id: 7, material } }] }
    ware.MU_Ware_set_projectConfigList([{ id: projectId, material_map_related: materials }])
    ware.MU_Ware_set_projectConfig()
  }
  // Starts once with no materials and once with a list, since the type can be chosen at once only
  // in the second case. Both must end alike.
  for (const known of [[], [{ id: 7, title: '碎石' }]]) {
    ware.MU_Ware_setConfigList({ in: known })
    scan('粤B12345', chosen ? { materialId: 7, materialTitle: chosen } : {})
    if (muck) ware.MU_Ware_mergeMaterialList({ title: muck, id: 99 })
    answer(late)
    expect(ware.orderInfo.materialId).toBe(id)
    expect(ware.mergeMaterialList.map((one) => one.id)).toEqual(offered)
  }
  // A new scan has no muck type, so the extra entry goes.
  scan('粤B22222')
  expect(ware.mergeMaterialList.map((one) => one.id)).toEqual([7])
})

test("a configuration without clients leaves the former yard's", async () => {
  const { ware } = atYard()
  // Loads a configuration with clients first; the three that remain at the end come from here.
  await ware.AC_Ware_configList(asker)
  // The id is text here and has to match the number 601. The map has no "in" side, which empties
  // that list, while the missing client map leaves the clients alone.
  ware.MU_Ware_set_projectConfigList([{ id: '601', material_map_related: { out: [] } }])
  ware.MU_Ware_set_projectConfig()
  expect([ware.materialList.in.length, ware.clientList.in.length]).toEqual([0, 3])
})

// The phone has either a copy with one yard or an empty value.
test.each(['[{"project_id_FK":601}]', ''])(
  'the yard of the duty comes first, and the phone that keeps "%s" takes none away',
  async (value) => {
    const { ware, hold, on } = atYard({ wareWorkingInfoKey: '{"id":"602"}' })
    on('getData', () => ({ status: '0', data: { value } }))
    const answer = hold('/api/project/list')
    const yards = ware.AC_Ware_Admin_materialProjectlist(asker)
    // The server is still held back, so what the list holds now comes from the phone alone.
    await vi.waitFor(() => expect(ware.projectList).toHaveLength(value ? 1 : 0))
    answer()
    expect((await yards).map((yard) => yard.project_id_FK)).toEqual([602, 601])
  },
)

// Covers text cut off in the middle, a number where a direction's record belongs, and valid JSON
// that isn't an object.
test('damaged stored records count as empty', () => {
  const { ware } = atYard({
    wareWorkingInfoKey: '{"id',
    WARE_ORDER_SN_2: '{"in":7}',
    WARE_ADMIN_PROJECT_CONFIG: '5',
  })
  expect([ware.workProject, ware.config, ware.sn]).toEqual([{}, {}, { in: {}, out: {} }])
})
