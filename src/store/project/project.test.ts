/*
 * Drives the site store against a simulated platform where each listed server address and each
 * read of the phone's store stays pending until a test settles it. A test starts a store action,
 * usually without awaiting it, and then calls `answer`, `cut` or `stored` with the name of the
 * request, so the test decides in which order replies arrive. The open requests sit in
 * `questions`, which `settle` empties one by one and `overtake` reverses. What the store writes to
 * the phone is only recorded, and `phoneStore` shows it; a later read still needs its own
 * `stored`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { BuildingProject } from '@/api/endpoints/project'
import { currentRoute } from '@/utils/currentRoute'
import { simulate } from '../../../sim/testPlatform'
import { useProjectStore } from './index'
import { offerHopperSize } from './siteConfig'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

interface Question {
  /** The server's address, or the key in the phone's store. */
  name: string
  params: Record<string, unknown>
  /**
   * Takes a promise and not a value, so that one function serves for both outcomes: a rejected
   * promise makes the pending request fail.
   */
  settle: (reply: Promise<object>) => void
}

let questions: Question[]
let phoneStore: () => Record<string, string>

const addresses = [
  '/api/project/list',
  '/api/project/getProjectInfo',
  '/api/project/getCustomizedList',
  '/api/projectConfig/get',
  '/api/projectConfig/set',
  '/api/projectConfig/getPassPlateNumber',
  '/api/manager/getCarTeamList',
  '/api/count/getCountByProject',
]

/** Nothing answers before the test says so: neither the server nor the phone's store. */
beforeEach(() => {
  // A new list, so that a slow call of the previous test can't get into this one.
  const asked: Question[] = (questions = [])
  const { on, calls } = simulate()
  // The request is queued with the resolver of its own promise, so the caller hangs until `settle`
  // picks the entry out of the queue.
  const wait = (name: string, params: unknown) =>
    new Promise((settle) => asked.push({ name, params: params as Question['params'], settle }))
  for (const address of addresses) on(address, (params) => wait(address, params))
  on('getData', (params) => wait((params as { key: string }).key, params))
  // Built from the recorded calls each time it is asked. When a key was saved twice, the later
  // value wins.
  phoneStore = () => {
    const saved = calls('saveData').map(({ params }) => params as { key: string; value: string })
    return Object.fromEntries(saved.map(({ key, value }) => [key, value]))
  }
  // The tests below meet this id again as the `driverOutId` of a driver's save.
  Object.assign(useUserStore().info, { id: 5, selectedRole: Role.siteAdmin })
})

async function settle(name: string, reply: Promise<object>) {
  // The request may not have been made yet, and a rejected promise that nobody handles in the
  // meantime would be reported as an error of the test run.
  reply.catch(() => {})
  // Polls until the store has made the request, and throws if it never does. With several open
  // requests of one name, the first in the queue is taken.
  const question = await vi.waitUntil(() => questions.find((one) => one.name === name), { interval: 1 })
  // Removed in place, because the simulated platform keeps pushing into this same array. Without
  // the removal the next answer of that name would go to a request already settled.
  questions.splice(questions.indexOf(question), 1)
  question.settle(reply)
  // A timer runs after the pending promise callbacks, so the store has normally digested the reply
  // when the test goes on.
  await new Promise((resolve) => setTimeout(resolve))
  return question.params
}
/** Answers the newest request first. */
async function overtake() {
  // Gives the calls just started time to make their requests. Only what is queued by then is
  // reversed; later requests line up behind it.
  await new Promise((resolve) => setTimeout(resolve))
  questions.reverse()
}
/**
 * Status 0 marks a success. Resolves to the parameters of the request, so a test can check what
 * was sent.
 */
const answer = (name: string, data?: unknown) => settle(name, Promise.resolve({ status: 0, data }))
const cut = (name: string) => settle(name, Promise.reject(new Error('Network Error')))
/**
 * The phone keeps text, hence the JSON: a stored 4 arrives as "4".
 */
const stored = (name: string, value: unknown) => answer(name, { value: JSON.stringify(value) })

/**
 * `more` replaces whole members: a `projectConfig` given there is the complete configuration of
 * the record, without defaults.
 */
const site = (id: number, more: Partial<BuildingProject> = {}): BuildingProject => ({
  id,
  title: `工地${id}`,
  projectConfig: {},
  ...more,
})
const ids = (sites: BuildingProject[]) => sites.map(({ id }) => id)

test('copies per ticket: the phone, then the browser, then the site decides', async () => {
  const project = useProjectStore()
  const copies = () => project.Selected.projectConfig.print.printCount
  const own = site(7, { projectConfig: { print: { printCount: 3 } } })
  localStorage.setItem('print_num_data_7', '1')

  project.SET_SELECT_PROJECT(own)
  expect(copies()).toBe(1)
  await stored('print_num_data_7', 4)
  expect(copies()).toBe(4)

  // -1 is no number of copies, so the phone's 4 gives way to the 3 of the site, and both stores
  // now hold that 3.
  project.MU_set_print_num_default(-1)
  expect(copies()).toBe(3)
  expect([localStorage.getItem('print_num_data_7'), phoneStore().print_num_data_7]).toEqual(['3', '3'])

  // Zero copies is a real choice and must not be taken for an empty value, even as text.
  project.MU_set_print_num_default('0')
  expect(copies()).toBe(0)
})

test('copies chosen on the exit form outlive a late site list, but not the choice of a site', async () => {
  const project = useProjectStore()
  const copies = () => project.Selected.projectConfig.print.printCount
  project.SET_SELECT_PROJECT(site(7))
  project.MU_set_print_num('1')
  await stored('print_num_data_7', 4)
  // Not awaited, since the action can't finish before the next line answers it.
  void project.getProjectList()
  await answer('/api/project/list', [site(7)])
  expect(copies()).toBe(1)

  // Selecting a site starts afresh, even if it is the same one: the 1 from the form is gone and
  // the default of 2 shows.
  project.SET_SELECT_PROJECT(site(7))
  expect(copies()).toBe(2)
  project.SET_SELECT_PROJECT(site(8))
  // This reply belongs to site 7 but arrives when site 8 is selected, so its 4 must not show.
  await stored('print_num_data_7', 4)
  expect(copies()).toBe(2)
})

const sized = (id: number, ...carhopperList: string[]) =>
  site(id, { projectConfig: { in_out: { carhopperList } } })
const sizes = () => useProjectStore().Selected.projectConfig.in_out.carhopperList
/**
 * Adds the size as text at the end unless it is offered already: 25 turns ['8'] into ['8', '25'].
 */
const offer = (size: number) => useProjectStore().saveSiteConfig(offerHopperSize(size))
/**
 * Counts open requests only; those already settled have left the queue.
 */
const asked = (name: string) => questions.filter((one) => one.name === name).length

/** Lets the server answer the next save's reading, and then take the save. */
async function saved(onServer: unknown) {
  // The order is fixed: a save first reads the server's configuration, puts its edit into that,
  // and only then sends the result.
  await answer('/api/projectConfig/get', onServer)
  // The configuration travels as JSON text beside the other parameters. Both are merged into one
  // object for the expectations.
  const { config, ...sent } = await answer('/api/projectConfig/set')
  return { ...sent, ...JSON.parse(String(config)) }
}

test('saving a configuration writes neither the copies of this phone nor defaults of other groups', async () => {
  const project = useProjectStore()
  localStorage.setItem('print_num_data_7', '1')
  const own = { print: { printCount: 3 }, in_out: { timein: 9 } }
  project.SET_SELECT_PROJECT(site(7, { projectConfig: own }))
  // The edit must work on the `config` it is handed, because the configuration that gets saved is
  // not the one on display.
  void project.saveSiteConfig((config) => project.SET_carhopperList(['25'], config))
  // `toEqual` also rejects extra members, so a default group such as `work` in the save would fail
  // here. Only the edited group may bring its defaults along.
  expect(await saved(own)).toEqual({
    _version_: 4,
    projectId: 7,
    print: { printCount: 3 },
    in_out: expect.objectContaining({ carhopperList: ['25'], timein: 9 }),
  })
  // The server got the site's 3, while this phone goes on with its own 1.
  expect(project.Selected.projectConfig.print.printCount).toBe(1)
})

test.each([
  [Role.siteAdmin, undefined],
  [Role.driver, 5],
])('a save in role %i names the driver %s', async (selectedRole, driverOutId) => {
  useUserStore().info.selectedRole = selectedRole
  useProjectStore().SET_SELECT_PROJECT(sized(7, '8'))
  void offer(25)
  expect((await saved({})).driverOutId).toBe(driverOutId)
})

test('a site list undoes a change only if it was asked for after the save', async () => {
  const project = useProjectStore()
  project.SET_SELECT_PROJECT(sized(7, '8'))
  // Asked before the save, so both the server's list and the phone's copy still show ['8'] and
  // must not remove the 25.
  void project.getProjectList()
  void offer(25)
  await saved(sized(7, '8').projectConfig)
  await stored('project5', [sized(7, '8')])
  await answer('/api/project/list', [sized(7, '8'), sized(8, '8')])
  expect(sizes()).toEqual(['8', '25'])

  // Going to site 8 and back shows that the change is kept in the list entry too, not just in the
  // selected site.
  project.SET_SELECT_PROJECT(project.list[1])
  expect(sizes()).toEqual(['8'])
  project.SET_SELECT_PROJECT(project.list[0])
  expect(sizes()).toEqual(['8', '25'])

  // This request follows the save, so its ['9'] is newer than the local change and replaces it.
  void project.getProjectList()
  await answer('/api/project/list', [sized(7, '9')])
  expect(sizes()).toEqual(['9'])
})

test('a late site list brings no old templates back, but a new one counts', async () => {
  const project = useProjectStore()
  const templates = (carhopper: number) => [{ id: 1, title: '白天', carhopper }]
  project.SET_SELECT_PROJECT(site(7))
  void project.getProjectList()
  // Changed while the list is under way. The 18 in the reply is therefore outdated, but the muck
  // types of the same reply are still taken.
  project.MU_set_project_quickSelect(templates(20))
  const muckTypeList = [{ id: 1, title: '黄土' }]
  await answer('/api/project/list', [site(7, { quickSelect: templates(18), muckTypeList })])
  expect(project.Selected).toMatchObject({ quickSelect: templates(20), muckTypeList })

  void project.getProjectList()
  await answer('/api/project/list', [site(7, { quickSelect: templates(25) })])
  expect(project.Selected.quickSelect).toEqual(templates(25))
})

// Each case leaves the selected site with a configuration that may differ from what the server
// holds now: an old one, the phone's copy, or mere defaults.
test.each([
  ['the server gave an hour ago', () => answer('/api/project/list', [sized(7, '5')])],
  ['only the phone remembers', () => stored('project5', [sized(7, '5')])],
  ['a list without the site has left at the defaults', () => answer('/api/project/list', [site(9)])],
  ['the list came without', () => answer('/api/project/list', [{ id: 7, title: '工地7' }])],
])('a configuration that %s is not saved over the one of the server', async (_, listArrives) => {
  localStorage.setItem('print_num_data_7', '1')
  const project = useProjectStore()
  // Sets the id alone, so the site counts as selected although no configuration was loaded for it.
  project.Selected.id = 7
  void project.getProjectList()
  await listArrives()

  // The expectation is attached before the request is cut, so the rejection finds a handler. The
  // edit shows at once, and goes again when the reading fails; nothing is sent.
  const failure = expect(offer(25)).rejects.toThrow('Network Error')
  expect(sizes()).toContain('25')
  await cut('/api/projectConfig/get')
  await failure
  expect([asked('/api/projectConfig/set'), sizes().includes('25')]).toEqual([0, false])

  void offer(30)
  const equipConfig = [{ mode: 'exitCamera', IP: '10.0.0.9' }]
  const ofTheBoss = { equipConfig, checkedPrintData: { a1: ['sn'] } }
  // The 30 joins the ['8'] just read from the server, not the local list, and settings the phone
  // didn't know survive the save.
  expect(await saved({ ...ofTheBoss, in_out: { carhopperList: ['8'] } })).toMatchObject({
    ...ofTheBoss,
    in_out: { carhopperList: ['8', '30'] },
  })
  // What the save has read also reaches the selected site, including its devices by mode. The
  // number of copies stays the 1 of this browser.
  expect(project.Selected).toMatchObject({
    projectConfig: { ...ofTheBoss, print: { printCount: 1 } },
    deviceIP: { exitCamera: { IP: '10.0.0.9' } },
  })
  expect(sizes()).toEqual(['8', '30'])
})

test('saves take turns, and a failed one takes back its own edit only', async () => {
  useProjectStore().SET_SELECT_PROJECT(sized(7, '8'))
  void offer(20)
  const failure = expect(offer(25)).rejects.toThrow('Network Error')
  void offer(30)
  // All three edits show at once, though only the first save has begun.
  expect(sizes()).toEqual(['8', '20', '25', '30'])
  // The first save carries its own edit only: 25 and 30 still wait for their turn and are not sent
  // with it.
  expect((await saved(sized(7, '8').projectConfig)).in_out.carhopperList).toEqual(['8', '20'])
  expect(sizes()).toEqual(['8', '20', '25', '30'])

  const known = sized(7, '8', '20').projectConfig
  await answer('/api/projectConfig/get', known)
  // The second save has read but not finished, so the third may not read yet. Otherwise it would
  // miss what the second is about to write.
  expect(asked('/api/projectConfig/get')).toBe(0)
  await cut('/api/projectConfig/set')
  await failure
  // Undoing must not restore an earlier list as a whole, which would lose the 30 as well.
  expect(sizes()).toEqual(['8', '20', '30'])
  expect((await saved(known)).in_out.carhopperList).toEqual(['8', '20', '30'])
})

test('a save that waits for its turn stays with its site, and holds up no other', async () => {
  const project = useProjectStore()
  project.SET_SELECT_PROJECT(sized(7, '8'))
  void offer(20)
  void offer(25)
  project.SET_SELECT_PROJECT(sized(8, '9'))
  offer(30).catch(() => {})
  // One reading for each site: the first save of site 7 and the save of site 8. The 25 still waits
  // behind the 20.
  await vi.waitFor(() => expect(asked('/api/projectConfig/get')).toBe(2))
  // The older reading is that of site 7, so the cut on the next line hits site 8, whose 30 is
  // taken back.
  await answer('/api/projectConfig/get', sized(7, '8').projectConfig)
  await cut('/api/projectConfig/get')
  expect(sizes()).toEqual(['9'])
  await answer('/api/projectConfig/set')
  // The waiting save now runs for site 7 although site 8 is selected, and leaves the list of site
  // 8 untouched.
  const second = await saved(sized(7, '8', '20').projectConfig)
  expect(second).toMatchObject({ projectId: 7, in_out: { carhopperList: ['8', '20', '25'] } })
  expect(sizes()).toEqual(['9'])
})

test('a record without its configuration leaves the loaded one alone', () => {
  const project = useProjectStore()
  project.SET_SELECT_PROJECT(site(7, { projectConfig: { in_out: { timein: 9 }, track: undefined } }))
  // Same id, no `projectConfig`: the new title is taken and the loaded `timein` of 9 stays. With
  // another id, as below, the defaults apply instead.
  project.SET_SELECT_PROJECT({ id: 7, title: '新名' })
  expect(project.Selected).toMatchObject({ title: '新名', projectConfig: { in_out: { timein: 9 } } })

  project.SET_SELECT_PROJECT({ id: 8, title: '工地8' })
  expect(project.Selected.projectConfig.in_out.timein).toBe('30')
})

test('a site without any muck types and places offers none', () => {
  const project = useProjectStore()
  const none = { muckTypeList: null, muckPlaceList: null, inMuckPlaceList: null }
  // The nulls are present members, so merely spreading the record over an empty site would put
  // them in place of its empty lists.
  project.SET_SELECT_PROJECT({ ...site(7), ...(none as object) })
  expect(project.Selected).toMatchObject({ muckTypeList: [], muckPlaceList: [], inMuckPlaceList: [] })
})

test('nothing of one site reaches the next', async () => {
  const project = useProjectStore()
  const fleets = { car_company: [{ id: 1, title: '顺达' }] }
  project.SET_SELECT_PROJECT(site(7, { muckPlaceList: [{ id: 1, title: '北场' }] }))
  void project.AC_getCarTeamList({ projectId: 7 })
  await answer('/api/manager/getCarTeamList', fleets)
  expect(project.motorcadeList).toEqual(fleets.car_company)

  // Four reads start for site 7 and are still open when site 8 is selected.
  void project.AC_getCarTeamList({ projectId: 7 })
  void project.AC_getcustomizedList({ projectId: 7 })
  void project.getProjectReleasePlate({ id: 7 })
  void project.AC_getCarTeamListLast()
  project.SET_SELECT_PROJECT(site(8))
  expect(project.Selected.muckPlaceList).toEqual([])
  await answer('/api/manager/getCarTeamList', fleets)
  await answer('/api/project/getCustomizedList', [{ id: 1, title: '夜班' }])
  // This rule would be in force at every site, so `confirmSwitch` would turn true if the reply
  // were applied.
  await answer('/api/projectConfig/getPassPlateNumber', { config: '{"releasePlateSwitch":true}', plate: [] })
  // Three reads of this key are open: one from each `AC_getCarTeamList` and one from
  // `AC_getCarTeamListLast`.
  await stored('motorcadeList_7', fleets)
  await stored('motorcadeList_7', fleets)
  await stored('motorcadeList_7', fleets)
  expect(project).toMatchObject({ motorcadeList: [], customList: [], confirmSwitch: false })
  // The replies are not lost: they are saved under the id of site 7, which asked for them.
  expect(Object.keys(phoneStore())).toEqual(['motorcadeList_7', 'customizedList_7', 'PROJECT_PLATELIST_7'])
})

test.each([
  ['server', [9], Role.siteAdmin, undefined],
  ['server', [9], Role.driver, 7],
  ['server', [9, 7], Role.siteAdmin, 7],
  ['phone', [9], Role.siteAdmin, 7],
])('after the list of the %s with the sites %j, role %i works at %s', async (from, list, role, workingAt) => {
  const user = useUserStore()
  user.info.selectedRole = role
  user.TO_WORK({ projectId: 7, worktime: '' })
  const project = useProjectStore()
  void project.getProjectList()
  const sites = list.map((id) => site(id))
  if (from === 'phone') await stored('project5', sites)
  else await answer('/api/project/list', sites)
  // Only the server's list can end the work at a missing site, and not for a driver; the phone's
  // copy leaves it alone.
  expect(user.working.projectId).toBe(workingAt)
  expect(ids(project.list)).toEqual(list.includes(7) ? [7, 9] : [9])
})

test('without a network the sites come from the phone, and the failure is told all the same', async () => {
  const project = useProjectStore()
  const failure = expect(project.getProjectList()).rejects.toThrow('Network Error')
  await cut('/api/project/list')
  await stored('project5', [site(7)])
  await failure
  expect(ids(project.list)).toEqual([7])
})

test('the boss sees the pages of his last search only', async () => {
  useUserStore().info.selectedRole = Role.carBoss
  const project = useProjectStore()
  const load = (page: number, title = '') =>
    project.getProjectList_Boss({ isPage: 1, page, title, isCache: 0 })
  const page = (...data: BuildingProject[]) => answer('/api/project/list', { data, last_page: 2 })
  const released = { count: { finish: '3' } }

  void load(1)
  expect(await page(site(1), site(2, { startTime: '2024-01-02 08:00:00' }))).toMatchObject({ isCache: 0 })
  void load(2)
  await page(site(3, { startTime: '2024-02-01 08:00:00' }), site(4, released))
  // Both pages are sorted together: site 4 with its releases leads, then 3 and 2 by the later
  // start, and 1 with neither comes last.
  expect(ids(project.carBossList)).toEqual([4, 3, 2, 1])

  void load(1, '东')
  void load(1, '东站')
  await overtake()
  // After `overtake` this page answers the second search. Site 5 then arrives for the first one
  // and is dropped.
  await page(site(6))
  await page(site(5))
  expect(ids(project.carBossList)).toEqual([6])
})

test('counts are loaded for home pages', async () => {
  const project = useProjectStore()
  currentRoute.path = '/siteAdmin/scan'
  await project.AC_getCountByProject([7])
  expect(questions).toEqual([])

  currentRoute.path = '/SiteCarDriver/home'
  useUserStore().info.selectedRole = Role.driver
  void project.AC_getCountByProject([7, 8])
  await answer('/api/count/getCountByProject', { 7: { finish: 2 } })
  // Site 8 is missing from the reply and still gets an empty record.
  expect(project.countDriver).toEqual({ 7: { finish: 2 }, 8: {} })
})

test('a late site does not fill the form of another', async () => {
  const project = useProjectStore()
  const load = (projectId: number) => void project.AC_getProjectInfo({ projectId })
  const form = () => [project.siteInformation.id, project.siteInformation.city]
  const details = { addressArr: ['湖北', '武汉', '洪山'], lng: 114.3 }
  load(7)
  load(8)
  await overtake()
  await answer('/api/project/getProjectInfo', { ...site(8), ...details })
  await answer('/api/project/getProjectInfo', { ...site(7), ...details })
  expect(form()).toEqual(['8', '武汉'])

  // Having a `type`, this counts as a picked address: id and title stay, the township becomes the
  // address, and the longitude turns into text.
  project.MU_change_pro_address({ type: 'area', city: '上海', township: '新场', longitude: 121.6 })
  expect(project.siteInformation).toMatchObject({
    id: '8',
    title: '工地8',
    city: '上海',
    address: '新场',
    lon: '121.6',
  })

  load(7)
  project.MU_change_pro_address()
  await answer('/api/project/getProjectInfo', { ...site(7), ...details })
  expect(form()).toEqual(['', ''])
})
