/*
 * Runs the excavator boss's store against a simulated platform and compares what the store holds
 * with the record on the simulated server. Each test starts from signedIn(), which hands out the
 * store, a reader of the stored record and the means to replace an endpoint's answers. By
 * delaying, emptying or cutting those answers, a test decides what the store learns and when.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { excavatorsOf } from '../../../sim/data/excavators'
import { simulate } from '../../../sim/testPlatform'
import { useDiggerBossStore } from '.'
import { actingBoss } from './actingBoss'

const GET = '/diggerapi/digger/getConfig'
const SET = '/diggerapi/digger/setConfig'
const LOOKUP = '/diggerapi/digger/getUserByRoleList'
const boss = { userId: 13, roleId: Role.diggerBoss }

/**
 * The user's id has to be set before the store is first used, because the store's state copies it
 * into `followedUser` when it is created.
 */
function signedIn(role: number = Role.diggerBoss) {
  const platform = simulate({ role })
  Object.assign(useUserStore().info, { id: role, selectedRole: role })
  return { ...platform, store: useDiggerBossStore(), stored: () => excavatorsOf(platform.world).config }
}

test.each(Array.from({ length: 16 }, (_, order) => order))(
  'no save wipes another, however requests and answers overtake each other (%i)',
  async (order) => {
    const { store, stored, on } = signedIn()
    // A copy, since stored() hands out the record itself, which the saves below change.
    const before = { ...stored() }
    const waiting: (() => void)[] = []
    const onTheWay = () => new Promise<void>((arrive) => waiting.push(arrive))
    for (const path of [GET, SET])
      on(path, async (_fields, usual) => {
        // The first wait delays the request before the server acts on it, the second delays the
        // answer. The clone in between fixes the answer as it was given, so a later save can't
        // alter it on its way.
        await onTheWay()
        const reply = structuredClone(await usual())
        await onTheWay()
        return reply
      })

    // Each patch sets a different field, so the expected record is the same in whatever order the
    // saves arrive.
    const patches = [
      { stagingType: true },
      { effectiveTime: true },
      { refreshTime: '4' },
      { abNormalLoadingTime: 30 },
      { workHourType: '2' },
      { projectIds: ['101'] },
      { assignedMachines: { 14: [705] } },
    ]
    let step = order
    async function deliverOne() {
      await flushPromises()
      // Picks the next delivery in a repeatable way. Order 0 takes `step` from 0 to 7, 98 and then
      // 69, so a failing order can be run again exactly.
      step = (step * 13 + 7) % 101
      // With nothing waiting the index is 0, splice() removes nothing and the optional call does
      // nothing.
      waiting.splice(step % (waiting.length || 1), 1)[0]?.()
      await flushPromises()
    }
    for (const patch of patches) {
      void store.AC_Digger_config(boss)
      void store.loadConfig(boss)
      // An odd `step` lets one message through between the reads and the save, an even one leaves
      // them all under way.
      if (step % 2) await deliverOne()
      void store.saveConfig(patch, boss)
      await deliverOne()
    }
    // The flush that ends deliverOne() lets the next wait of a message register, so the loop
    // doesn't stop between request and answer.
    while (waiting.length) await deliverOne()

    expect(stored()).toEqual(Object.assign(before, ...patches))
    expect(store.config).toEqual(stored())
    expect(window.effectiveTime).toBe(true)
  },
)

test('nothing is saved over a copy that the server has not given for this boss', async () => {
  // Planted before the store exists, because its state is built on first use. `fill` and `foreign`
  // would betray a save that was based on this copy.
  localStorage.setItem('digger_config', '{"fill":false,"foreign":1}')
  const { store, stored, calls, on, cut } = signedIn()
  cut(GET)
  await expect(store.saveConfig({ workHourType: '2' }, boss)).rejects.toThrow('Network Error')
  expect(calls(SET)).toEqual([])

  on(GET, (_fields, usual) => usual())
  await store.saveConfig({ workHourType: '2' }, boss)
  expect(stored()).toMatchObject({ fill: true, workHourType: '2' })
  expect(stored()).not.toHaveProperty('foreign')
})

test('a save keeps what an administrator has changed since this phone read the configuration', async () => {
  const { store, stored } = signedIn()
  await store.loadConfig(boss)
  // Changes the server's record directly, so the store's own copy is now out of date.
  stored().refreshTime = '4'
  await store.saveConfig({ workHourType: '2' }, boss)
  expect(stored()).toMatchObject({ refreshTime: '4', workHourType: '2' })
  expect(store.config).toEqual(stored())
})

test('neither a failed save nor an answer without the record spoils the next save', async () => {
  const { store, stored, on, cut } = signedIn()
  cut(SET)
  await expect(store.saveConfig({ fill: false }, boss)).rejects.toThrow('Network Error')
  // The server does carry out this save but answers without the record. The third save must still
  // keep `refreshTime`.
  on(SET, (_fields, usual) => usual().then(() => ({ status: 0, data: null })))
  await store.saveConfig({ refreshTime: '1' }, boss)
  await store.saveConfig({ effectiveTime: true }, boss)
  // `fill` is still true, so the patch of the failed save wasn't sent along with a later one.
  expect(stored()).toMatchObject({ fill: true, refreshTime: '1', effectiveTime: true })
})

test("what a boss is answered as a driver doesn't replace his own record", async () => {
  const { store, on } = signedIn()
  await store.AC_Digger_config(boss)
  on(GET, () => ({ status: 0, data: null }))
  await store.AC_Digger_config({ userId: 13, roleId: Role.diggerDriver })
  expect(store.config.fill).toBe(true)
  await store.AC_Digger_config(boss)
  expect(store.config).toEqual({})
})

test('an administrator waits for his boss, and never acts for the boss of the user before', async () => {
  const { store, on } = signedIn(Role.diggerAdmin)
  expect(await actingBoss()).toEqual(boss)

  // From here on the lookup finds nobody, so the boss expected below can only be the one already
  // known.
  on(LOOKUP, () => ({ status: 0, data: [] }))
  await store.findBoss()
  expect(await actingBoss()).toEqual(boss)

  // Another user id makes followUser() drop the known boss, and the empty lookup offers no other.
  useUserStore().info.id = 99
  await expect(actingBoss()).rejects.toEqual({ errmsg: '请先加入老板' })
})

test('neither a page of sites nor a search replaces the list of all, which is known for its owner only', async () => {
  const { store } = signedIn()
  await useUserStore().GetInfo()
  const all = await store.AC_Digger_getProjectList(boss)
  const { data } = await store.AC_Digger_getProjectList({ ...boss, isPage: 1, page: 1, pageSize: 2 })
  expect(data.data).toHaveLength(2)
  await store.AC_Digger_getProjectList({ ...boss, title: '无此工地' })
  expect(store.knownSites(boss)).toEqual(all.data)
  // The same user in another role counts as another owner, because the owner's key joins both ids.
  expect(store.knownSites({ ...boss, roleId: Role.diggerAdmin })).toBeUndefined()
})

test('the selected site, the changed machine and that of the live map survive a reload', () => {
  const { store } = signedIn()
  // Sets the map's site too, but only `project` is written to localStorage, hence the empty
  // `mapProject` after the reload.
  store.MU_Dig_setSelectedProject({ id: 105 })
  store.MU_Digger_setDiggerInfo({ id: 701, number: 'A01' })
  store.MU_Digger_setDiggerInfoEdit({ number: 'A09' })
  store.SET_diggerRecords({ digger: { id: 702 } })
  localStorage.setItem('digger_config', '{broken')

  // A new Pinia builds the state afresh, so whatever comes back was read from localStorage. The
  // broken text falls back to an empty object.
  setActivePinia(createPinia())
  const { project, mapProject, diggerInfo, diggerRecords, config } = useDiggerBossStore()
  expect([project, mapProject, config]).toEqual([{ id: 105 }, {}, {}])
  expect([diggerInfo, diggerRecords]).toEqual([{ id: 701, number: 'A09' }, { digger: { id: 702 } }])
})
