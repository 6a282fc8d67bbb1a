/*
 * Checks the store's loading orders, order numbers, picks and plates against a simulated phone and
 * server. Most tests begin with onMachine, which signs a driver in, loads his machines and chooses
 * the first with some picks. They then change the simulated network or replies, and compare the
 * recorded calls with the state. Because the store leaves some work running in the background, the
 * plate test waits for its result instead of expecting it at once.
 */
import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import type { DiggerLoading } from '@/api/endpoints/digMachine'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { Role } from '@/utils/roles'
import { installBridge } from '../../../sim/phone/page'
import { simulate } from '../../../sim/testPlatform'
import { useUserStore } from '@/store/user'
import { timeText } from '@/utils/time'
import { recentLoadedPlates, useDigMachineStore } from '.'

const asker = { userId: 10, roleId: 10 }
const [clay, silt] = [
  { id: 1, title: '黄土' },
  { id: 2, title: '淤泥' },
]
/**
 * Called without a path it stands for a picture that must not turn up in an order's paths.
 */
const photo = (path?: string) => ({ url: 'data:', path })

/**
 * The user and his role come first, since the list and the orders are made out for them. Fill is
 * on, so the picks survive into the order.
 */
async function onMachine() {
  const sim = simulate({ role: Role.diggerDriver })
  await useUserStore().GetInfo()
  useUserStore().SET_SELECTED_ROLE(Role.diggerDriver)
  const store = useDigMachineStore()
  await store.AC_Dig_getDiggerList({ userId: 10, page: 1, pageSize: 10 })
  store.MU_DIGGER_INFO(store.diggerList[0])
  store.Mu_set_bossConfig({ fill: true })
  store.Mu_set_loadingConfigList({ type: 'siteSoil', val: [clay, silt] })
  store.Mu_set_site_mucktype({ value: silt, inx: 1 })
  store.Mu_set_site_hopper({ value: '18', inx: 2 })

  // Hands back the promise unawaited by itself, so that a test can start a second loading before
  // the first has settled.
  function load(plate: string) {
    store.MU_DIG_picToPlate({ plate, type: '1' })
    store.MU_set_digger_order_Init(photo(`${plate}.png`))
    return store.AC_diggerDiggerIn()
  }
  const handed = () => sim.calls('uploadDiggerOrder').map(({ params }) => params as DiggerLoading)
  return { sim, store, load, handed }
}

test('loadings in quick succession and without a network each keep what is theirs', async () => {
  const { sim, store, load, handed } = await onMachine()
  sim.world.phone.network = 'off'
  // The car list is empty, so Mu_del_configtype clears this pick and the order's cartype_id is
  // expected to be empty.
  store.Mu_set_cartype({ value: { id: 9, title: 'of no list' }, inx: 0 })
  store.Mu_set_on_site_transport(true)
  store.Mu_set_weigh('35.6')
  store.AC_setScenePicture([photo('scene.png'), photo()])
  store.AC_setWeighPicture([photo('weigh.png')])
  const first = load('粤B11111')
  // The first order was built within the call to load, so emptying the weight now affects only the
  // second.
  store.Mu_set_weigh('')
  // This config has no fill, so the second order loses its picks, and it has onSiteTransport, so
  // the mark set above now counts.
  store.Mu_set_bossConfig({ onSiteTransport: true })
  await Promise.all([first, load('粤B22222')])

  // The plate's picture comes before the scene pictures, and the picture without a path is left
  // out.
  const pathUrl = '{"diggerIn":["粤B11111.png","scene.png"],"weightometerUrl":["weigh.png"]}'
  expect(handed()).toMatchObject([
    {
      car_plate_number: '粤B11111',
      pathUrl,
      diggerId: '701',
      projectId: 105,
      weight: '35.6',
      projectMucktypeId: '2',
      hopper: '18',
      cartype_id: '',
    },
    { imgUrl: '粤B22222.png', weight: null, projectMucktypeId: '', hopper: '', on_site_transport: 1 },
  ])
  // The mark was already set, but the first config didn't allow it.
  expect(handed()[0]).not.toHaveProperty('on_site_transport')
  expect(store.orderInfo.imgUrl).toBe('')
  // In the app the order goes to the phone alone.
  expect(sim.calls('/diggerapi/digger/diggerIn')).toEqual([])
})

test('a refusal rejects, and without a machine nothing is sent', async () => {
  const { sim, store, load, handed } = await onMachine()
  sim.on('uploadDiggerOrder', () => ({ status: -1 }))
  await expect(load('粤B11111')).rejects.toMatchObject({ status: -1 })
  store.diggerInfo = {}
  await expect(load('粤B22222')).rejects.toThrow('machine')
  // The count stays 1 because building the order fails before anything is handed over. The picture
  // is cleared all the same.
  expect([handed().length, store.orderInfo.imgUrl]).toEqual([1, ''])
})

test('a plain browser posts the loading itself, and rejects when it is refused or lost', async () => {
  const { sim, load } = await onMachine()
  const path = '/diggerapi/digger/diggerIn'
  // Both are needed: the flag makes handOver post the order itself, and removing the bridge leaves
  // no phone to answer.
  window.trv_app = false
  installBridge(undefined)
  await load('粤B11111')
  expect(sim.calls(path)).toMatchObject([{ params: { car_plate_number: '粤B11111', diggerId: '701' } }])

  sim.on(path, () => ({ status: -1, errmsg: '挖机已停用' }))
  await expect(load('粤B22222')).rejects.toMatchObject({ errmsg: '挖机已停用' })
  sim.cut(path)
  await expect(load('粤B33333')).rejects.toThrow('Network Error')
})

test('a number is fetched once for each machine, and anew only after it was used', async () => {
  const { sim, store } = await onMachine()
  await store.AC_Digger_genSn()
  const orderSn = store.diggerSn[701]
  // A number that isn't the one held changes nothing, so the next call makes no request.
  store.MU_Digger_delSn({ orderSn: 'another' })
  await store.AC_Digger_genSn()
  expect(JSON.parse(localStorage.getItem('diggerSnList')!)).toEqual({ 701: orderSn })

  store.MU_Digger_delSn({ orderSn })
  await store.AC_Digger_genSn()
  store.MU_DIGGER_INFO(store.diggerList[1])
  await store.AC_Digger_genSn()
  // Machine 701 asks at first and again after its number was used, and 702 asks once because
  // numbers are kept by machine.
  const asked = sim.calls('/api/digger/genSn').map(({ params }) => params)
  expect(asked).toMatchObject([701, 701, 702].map((projectId) => ({ projectId })))
})

test("a pick follows its place in a new list, and doesn't reach another site", async () => {
  const { store, load, handed } = await onMachine()
  store.MU_DIGGER_INFO(store.diggerList[1])
  // Silt was second, at index 1, and is now alone at index 0: the id stays and the index moves.
  store.Mu_set_loadingConfigList({ type: 'siteSoil', val: [silt] })
  expect([store.site_mucktype_id, store.site_mucktype_inx, store.site_hopper]).toEqual([2, 0, '18'])

  // The new site brings neither soils nor a volume list, so both picks are gone from the order.
  store.MU_DIGGER_INFO({ ...store.diggerList[2], buildingproject_related: { id: 101 } })
  await load('粤B11111')
  expect(handed()).toMatchObject([{ projectId: 101, projectMucktypeId: '', hopper: '' }])
})

test('plates typed without a network are all kept, and sent later unless withdrawn', async () => {
  const { sim, store, load } = await onMachine()
  await saveNativeJSON('plateRelease_13', ['粤B00000'])
  sim.world.phone.network = 'off'
  // Loaded before plates count as typed, so this one must appear in neither list.
  await load('粤B99999')
  store.Mu_set_IsInputPlate(true)
  // Started together to show that neither overwrites the other in the phone's list.
  await Promise.all([load('粤B11111'), load('粤B22222')])

  sim.world.phone.network = 'fine'
  // The first plate is withdrawn and leaves the phone's list. The second is released, given as
  // text, and needn't be sent. The third is unknown here, so it is the one sent again.
  const known = [
    { plate: '粤B00000', status: -1 },
    { plate: '粤B11111', status: '1' },
  ]
  sim.on('/diggerapi/digger/getDiggerPlate', () => ({ status: 0, data: known }))
  await store.AC_getDiggerPlate(asker)
  // AC_getDiggerPlate resolves before the phone's plates have been sifted.
  await vi.waitFor(async () =>
    expect(await getNativeJSON('plateRelease_13')).toEqual(['粤B11111', '粤B22222']),
  )
  await vi.waitFor(() =>
    expect(sim.calls('/diggerapi/digger/addDiggerPlate')).toMatchObject([
      { params: { plate: ['粤B22222'] } },
    ]),
  )
  expect([store.onLinePlateRelease, store.appPlateRelease]).toEqual([['粤B11111'], ['粤B11111', '粤B22222']])
})

test('a loaded truck is remembered for 30 minutes', async () => {
  simulate()
  const ago = (minutes: number) => timeText(dayjs().subtract(minutes, 'minute'))
  await saveNativeJSON('digger_upload_order_record', { old: ago(31), kept: ago(29), again: ago(50) })
  // At 31 minutes a truck is forgotten and at 29 it is kept. The one loaded 50 minutes ago counts
  // because a fresh time is passed in for it.
  expect(Object.keys(await recentLoadedPlates({ again: ago(0) }))).toEqual(['kept', 'again'])
})

test("only a driver's question carries getMaxOrder", async () => {
  const sim = simulate()
  // The role is given once as text and once as a number, and '10' still has to be recognised as
  // the driver.
  for (const roleId of ['10', 13]) await useDigMachineStore().AC_diggerDateTag({ roleId })
  const sent = sim
    .calls('/diggerapi/digger/diggerDateTag')
    .map(({ params }) => 'getMaxOrder' in Object(params))
  expect(sent).toEqual([true, false])
})
