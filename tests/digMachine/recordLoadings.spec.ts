/*
 * Follows a truck's loading from the driver's photo to the phone, the server and the gate. The
 * page talks to the phone through NativeBridge, and the phone passes loadings on by itself, so the
 * tests look both at what was handed to the phone and at what arrived. Much of the rest is about
 * timing: helpers and routes hold back a plate, a weight, a list or the phone's reply, and the
 * tests check that each loading keeps its own data. Every test starts on the workbench of a driver
 * on duty; some then open an older entry page or the waiting list.
 */
import type { Page, Request } from '@playwright/test'
import type { Call } from '../../sim/world'
import type { DiggerLoading } from '../../src/api/endpoints/digMachine'
import { Role } from '../../src/utils/roles'
import { scriptWith } from '../builtFiles'
import { untilGateIsReady } from '../gate/steps'
import { choose, swipeLeft, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'
import { button, chooseAll, openWorkbench, photograph, plateShown, press } from './steps'

/**
 * The order matters: each photo gets the next plate, so a retake after plates[0] shows plates[1].
 */
const plates = ['粤B68R21', '湘A22222', '粤B33333']
/**
 * These are the loadings that the page gave to the phone, in order. Whether they went on to the
 * server is seen in the calls of '/native/loading', which may come much later.
 */
const handedOver = async (sim: Surroundings) =>
  (await sim.calls('uploadDiggerOrder')).map(({ params }) => params as DiggerLoading)

/** The phone answers the next call of a method in another way. */
const answerNext = (page: Page, method: string, reply: object) =>
  page.evaluate(`{
    const { invoke } = NativeBridge
    NativeBridge.invoke = (space, name, call) => {
      if (name !== '${method}') return invoke(space, name, call)
      NativeBridge.invoke = invoke
      setTimeout(call.callback, 0, ${JSON.stringify(reply)})
    }
  }`)

/** The phone takes the next loading only when `takeLoading` is called. */
const holdLoading = (page: Page) =>
  page.evaluate(`{
    const { invoke } = NativeBridge
    NativeBridge.invoke = (space, name, call) => {
      if (name !== 'uploadDiggerOrder') return invoke(space, name, call)
      NativeBridge.invoke = invoke
      window.takeLoading = () => invoke(space, name, call)
    }
  }`)

/** The plate of the next photo is known only when `readPlate` is called. */
const holdPlate = (page: Page) =>
  page.evaluate(`{
    const { picToText } = window
    void (window.picToText = (result) => (window.readPlate = () => picToText(result)))
  }`)

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.diggerDriver)
  // The plates are set before the page opens, so that the first photo of a test already reads
  // plates[0].
  await sim.set({ plates })
  await page.goto('/#/digMachine/home')
  await openWorkbench(page)
})

test('a driver records a loading with its weight, and the gate links it to a release', async ({
  page,
  sim,
  context,
}) => {
  await photograph(page, plates[0])
  await expect(page.getByRole('radio', { name: '黄土' })).toBeVisible()
  await press(page, '确认装车')
  await expect(toast(page)).toHaveText('请选择土类型')
  await chooseAll(page)
  await press(page, '添加称重照')
  await expect(page.getByText('35.6吨')).toBeVisible()
  // The double tap must hand over one loading. The list compared below has a single entry, so a
  // second one would fail the test.
  await button(page, '确认装车').dblclick()
  await expect(page.getByText('装车录入成功')).toBeVisible()
  await expect(page).toHaveURL(/digMachineProjectView/)
  await expect
    .poll(() => handedOver(sim))
    .toMatchObject([{ car_plate_number: plates[0], weight: '35.6', hopper: '10.6' }])
  // The loading has to arrive at the server before the driver's page is closed, because the gate
  // looks it up there.
  await expect.poll(() => sim.calls('/native/loading')).toHaveLength(1)
  const [{ imgUrl }] = await handedOver(sim)

  await page.close()
  await sim.signIn(Role.siteAdmin)
  await sim.set({ plates, position: { latitude: 22.7089, longitude: 114.3506 } })
  // The gate runs in a second page after the user has been changed to a site admin, with the phone
  // placed at the site. Project 105 is the one whose gate is awaited below.
  const gate = await context.newPage()
  await gate.goto('/')
  await gate.getByText('坪山文化中心基坑工程').click()
  await gate.getByRole('button', { name: '白班' }).click()
  await untilGateIsReady(gate, sim, 105)
  await gate.getByRole('button', { name: '扫描车牌' }).first().click()
  await choose(gate, 'A01')
  // Linking is tapped twice as well. The photo at the gate must then be the very one that the
  // driver's loading carried.
  await button(gate, '关联工单').first().dblclick()
  await expect(gate.getByAltText('挖机装车照')).toHaveAttribute('src', new RegExp(imgUrl))
  await press(gate, '添加车斗照')
  await expect(button(gate, '查看车斗照')).toBeVisible()
  for (const choice of ['盐田码头', '18 方']) await choose(gate, choice)
  await press(gate, '打印并放行')
  await expect(gate.getByText('】放行成功!')).toBeVisible()

  const [{ params }] = await sim.calls('outOrder')
  // The release carries the loading's id twice, as loadingId and as diggerLoadingId. It is read
  // from the call because the server assigns it; being above zero rules out a release without a
  // link.
  const { loadingId } = params as { loadingId: number }
  expect(loadingId).toBeGreaterThan(0)
  expect(params).toMatchObject({ diggerId: 0, diggerLoadingId: loadingId })
  await expect.poll(async () => JSON.stringify(await sim.calls('Print'))).toContain('挖机编号：A01')
})

test('a driver who is faster than the list of soil types still has to choose one', async ({ page, sim }) => {
  let letThrough = () => {}
  // The promise's function runs at once, so from here on letThrough releases the held requests.
  // Until it is called, each request for the soil types waits in the route.
  const held = new Promise<void>((resolve) => (letThrough = resolve))
  await page.route('**/api/mucktype/list', (route) => held.then(() => route.continue()))
  await page.reload()
  await photograph(page, plates[0])
  // The row of soil types is left out because its list is still held back.
  for (const row of ['车型', '方数'])
    await page.getByRole('radiogroup', { name: row }).getByRole('radio').first().click()
  // One tap is enough for both messages: the form waits for the list and then, by itself, asks for
  // the soil type instead of handing over a loading without one.
  await press(page, '确认装车')
  await expect(toast(page)).toHaveText('加载中...')
  letThrough()
  await expect(toast(page)).toHaveText('请选择土类型')
  await choose(page, '黄土')
  await press(page, '确认装车')
  await expect.poll(() => handedOver(sim)).toMatchObject([{ projectMucktypeTitle: '黄土' }])
})

test('a driver who is faster than the plate and the weight waits for both', async ({ page, sim }) => {
  // The plate must be held before the photo is taken. The photo is taken with press because
  // photograph would wait for a plate that is not coming yet.
  await holdPlate(page)
  await press(page, '装车拍照')
  await chooseAll(page)
  let weigh = () => {}
  const isWeighed = new Promise<void>((resolve) => (weigh = resolve))
  await page.route('**/getBaiDuOcr', (route) => isWeighed.then(() => route.continue()))
  await press(page, '添加称重照')
  await expect(page.getByText('识别中...', { exact: true })).toBeVisible()

  await press(page, '确认装车')
  // The driver leaves the form while plate and weight are both outstanding. They then arrive one
  // after the other, and the loading must be handed over with both.
  await page.evaluate('history.back()')
  await page.evaluate('readPlate()')
  weigh()
  await expect.poll(() => handedOver(sim)).toMatchObject([{ car_plate_number: plates[0], weight: '35.6' }])
})

test('on a weak signal the first truck waits for the lists for some seconds only', async ({ page, sim }) => {
  // The request is never answered. The loading still has to reach the phone within the time limits
  // below, so the form may wait for the lists but not without end.
  await page.route('**/digger/getConfig', () => {})
  await page.reload()
  await photograph(page, plates[0])
  await button(page, '确认装车').click({ timeout: 5000 })
  await expect.poll(() => handedOver(sim), { timeout: 8000 }).toHaveLength(1)
})

test('a list that got lost, or was forgotten at a restart, is read on the form', async ({ page }) => {
  const cars = page.getByRole('radiogroup', { name: '车型' })
  // Only the first request is cut off. After the first reload the form must therefore ask again by
  // itself, and after the second it must fetch the list while it is already open.
  await page.route('**/digger/cartypeList', (route) => route.abort(), { times: 1 })
  await page.reload()
  await photograph(page, plates[0])
  await expect(cars).toBeVisible()
  await page.reload()
  await expect(cars).toBeVisible()
})

test('without a network, loadings in quick succession each keep what is theirs', async ({ page, sim }) => {
  await photograph(page, plates[0])
  await chooseAll(page)
  await sim.set({ network: 'off' })
  await press(page, '添加称重照')
  await expect(page.getByText('未识别到称重信息')).toBeVisible()
  await press(page, '手动输入', '确认')
  await expect(toast(page)).toHaveText('输入范围为0.1~999.9')
  // The weight is cut to one decimal, not rounded: 28.46 is handed over as 28.4, where rounding
  // would give 28.5.
  await page.getByPlaceholder('请输入(吨)').fill('28.46')
  await press(page, '确认')
  await button(page, '确认装车').dblclick()

  await photograph(page, plates[1])
  await expect(button(page, '重拍')).toBeInViewport()
  await choose(page, '淤泥')
  await page.getByRole('switch').click()
  await press(page, '添加装车照')
  await expect(button(page, '查看装车照')).toBeVisible()
  await press(page, '确认装车')

  await photograph(page, plates[2])
  // The typed 9 replaces the first digit after the letter, so 粤B33333 becomes 粤B93333.
  await press(page, '打字修改', '9', '确定', '确认装车')
  await expect(page).toHaveURL(/digMachineProjectView/)

  const loadings = await handedOver(sim)
  // Soil type and on-site transport are chosen for the second truck and carry over to the third,
  // which sets neither. The weight belongs to one truck, so it is null for the two that were not
  // weighed.
  expect(loadings).toMatchObject([
    { car_plate_number: plates[0], projectMucktypeTitle: '黄土', weight: '28.4' },
    { car_plate_number: plates[1], projectMucktypeTitle: '淤泥', weight: null, on_site_transport: 1 },
    { car_plate_number: '粤B93333', projectMucktypeTitle: '淤泥', weight: null, on_site_transport: 1 },
  ])
  // Each pathUrl holds two lists of photos. The first truck has one loading photo and one of the
  // scales, the second two loading photos, the third one: 1, 1, 2, 0, 1, 0. The set of all five
  // still has five entries, so no photo went to two trucks.
  const photos = loadings.map(({ pathUrl }) => Object.values<string[]>(JSON.parse(pathUrl)))
  expect(photos.flat().map(({ length }) => length)).toEqual([1, 1, 2, 0, 1, 0])
  expect(new Set(photos.flat(2)).size).toBe(5)

  await sim.set({ network: 'fine' })
  // The phone kept all three loadings while offline and delivers them once the network is back,
  // which may take a while.
  await expect.poll(() => sim.calls('/native/loading'), { timeout: 20_000 }).toHaveLength(3)
})

test('the entry page opens when the network was lost before its first use', async ({
  page,
  context,
  sim,
}) => {
  // Tracks the requests for assets that have started but neither finished nor failed, so that the
  // test can tell when the page has stopped loading code.
  const underWay = new Set<Request>()
  page.on('request', (request) => request.url().includes('/assets/') && underWay.add(request))
  page.on('requestfinished', (request) => underWay.delete(request))
  page.on('requestfailed', (request) => underWay.delete(request))
  await page.goto('about:blank')
  // Whatever the page just left had still open is dropped, as it could keep the count above zero.
  underWay.clear()
  const asked = (await sim.calls('isGranted')).length
  // The wait is set up before the navigation, otherwise a quick response could pass unnoticed.
  const fetched = page.waitForResponse(scriptWith('装车单配置'))
  await page.goto('/#/digMachine/digMachineProjectView')
  await fetched
  // Waits for the code that resumes the shift, which also receives the plates that the phone reads.
  await expect.poll(async () => (await sim.calls('isGranted')).length).toBeGreaterThan(asked)
  await expect.poll(() => underWay.size).toBe(0)
  // From here on code and server are out of reach. The entry page that the photo opens has to come
  // from what was loaded before.
  await context.route(/\/(assets|sim\/api)\//, (route) => route.abort())
  await photograph(page, plates[0])
})

test('a plate is taken anew, chosen among known ones, or spoken', async ({ page, sim }) => {
  await photograph(page, plates[0])
  await press(page, '重拍')
  await expect(plateShown(page)).toContainText(plates[1])

  await press(page, '打字修改', 'D', '1', '新能源', '删除', '删除', '删除', '删除')
  // The suggestion shows a dot between region and number; the plate taken from it has none.
  await page.getByRole('button', { name: '粤B·D12345' }).click()
  await press(page, '确定')
  await expect(plateShown(page)).toContainText('粤BD12345')

  const talk = button(page, '按住说话修改')
  // The press ends in pointercancel, as when the system takes the touch away, not in pointerup.
  // The recording must still be finished and its plate taken over.
  for (const event of ['pointerdown', 'pointercancel']) await talk.dispatchEvent(event)
  await expect(plateShown(page)).toContainText(plates[2])
  await expect
    .poll(async () => (await sim.calls('recordingText')).map(({ params }) => params))
    .toEqual([{ index: 0 }, { index: 1 }])
})

test('late answers about one truck leave the next one alone', async ({ page, sim }) => {
  // Two answers about the first truck are delayed: its weight until read is called, and the
  // phone's reply by the 4000 set below. Both are to arrive while the second truck's form is open.
  let read = () => {}
  const isRead = new Promise<void>((resolve) => (read = resolve))
  await page.route('**/getBaiDuOcr', (route) => isRead.then(() => route.continue()))
  await sim.set({ late: { uploadDiggerOrder: 4000 } })
  await photograph(page, plates[0])
  await chooseAll(page)
  await press(page, '添加称重照')
  await expect(page.getByText('识别中...')).toBeVisible()
  await press(page, '确认装车', '关闭')

  await photograph(page, plates[1])
  await press(page, '添加装车照')
  read()
  // Waits until the phone has answered for the first truck. Only then does it mean something that
  // the second truck's photo is still there.
  await expect
    .poll(async () => (await sim.calls('uploadDiggerOrder'))[0].reply, { timeout: 20_000 })
    .toBeTruthy()
  await expect(button(page, '查看装车照')).toBeVisible()
  await press(page, '确认装车')
  // The first truck was sent off without waiting for its weight, and the late 35.6 must not end up
  // on the second one either: both stay null.
  await expect
    .poll(() => handedOver(sim))
    .toMatchObject(plates.slice(0, 2).map((car_plate_number) => ({ car_plate_number, weight: null })))
})

test('a loading that the phone has taken late appears on the workbench', async ({ page }) => {
  await photograph(page, plates[0])
  await chooseAll(page)
  // The hold is put in place just before the tap because it catches the next hand-over only.
  await holdLoading(page)
  await press(page, '确认装车', '关闭')
  await page.getByRole('tab', { name: '装车记录' }).click()
  // As long as the phone has not taken the loading, the records stay empty. They must then fill
  // without the tab being opened again.
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.evaluate('void takeLoading()')
  await expect(page.getByText('合计：1车')).toBeVisible()
})

test('a loading that the phone has taken late leaves the driver where he links', async ({ page }) => {
  const second = page.locator('.dots i').nth(1)
  await photograph(page, plates[0])
  await chooseAll(page)
  await holdLoading(page)
  await press(page, '确认装车', '关闭', '下一单')
  await expect(second).toHaveAttribute('aria-current', 'true')
  // The phone's late answer arrives while the driver is at the second release. The message may
  // appear, but his place must not jump back to the first.
  await page.evaluate('takeLoading()')
  await expect(page.getByText('装车录入成功')).toBeVisible()
  await expect(second).toHaveAttribute('aria-current', 'true')
})

test('after a loading the driver goes on linking where he was', async ({ page }) => {
  const second = page.locator('.dots i').nth(1)
  await press(page, '下一单')
  await expect(second).toHaveAttribute('aria-current', 'true')
  await photograph(page, plates[0])
  await chooseAll(page)
  await press(page, '确认装车')
  await expect(page).toHaveURL(/digMachineProjectView/)
  await expect(second).toHaveAttribute('aria-current', 'true')

  // The place is kept across a loading only. Leaving the machine and opening it again starts at
  // the first release.
  await press(page, '返回')
  await page.getByText('A01').click()
  await expect(page.locator('.dots i').first()).toHaveAttribute('aria-current', 'true')
})

test('a loading that the phone refuses is told, and leaves nothing to the next truck', async ({
  page,
  sim,
}) => {
  await photograph(page, plates[0])
  await chooseAll(page)
  await press(page, '添加称重照')
  await expect(page.getByText('35.6吨')).toBeVisible()
  await answerNext(page, 'uploadDiggerOrder', { status: -1 })
  await press(page, '确认装车')
  await expect(page.getByText('装车录入失败')).toBeVisible()

  await photograph(page, plates[1])
  // Soil, car type and volume are not chosen again, since they remain from the refused loading.
  // Its weight and the photo of the scales must not remain, which the null and the empty list
  // confirm.
  await press(page, '确认装车')
  await expect(page).toHaveURL(/digMachineProjectView/)
  await expect
    .poll(() => handedOver(sim))
    .toMatchObject([
      { car_plate_number: plates[1], weight: null, pathUrl: expect.stringContaining('"weightometerUrl":[]') },
    ])
})

test('the older entry hands over a scanned truck with its photos', async ({ page, sim }) => {
  await page.goto('/#/digMachine/digMachineScan')
  await sim.set({ plates: ['湘A22222'] })
  await press(page, '修改', '重扫')
  await expect(page.getByText('本次车牌识别为:')).toBeVisible()
  await press(page, '确认', '确认装车')
  await expect(toast(page)).toHaveText('请拍摄装车照')
  await press(page, '添加装车照')
  await expect(button(page, '查看装车照')).toBeVisible()
  await page.getByPlaceholder('请输入（最多50个字）').fill('半车')
  await press(page, '确认装车')
  await expect(page).toHaveURL(/digMachineProjectView/)

  const [loading] = await handedOver(sim)
  expect(loading).toMatchObject({ car_plate_number: '湘A22222', remark: '半车' })
  // The scan's own photo comes first and is also the loading's main picture; the one added by hand
  // follows it.
  expect(JSON.parse(loading.pathUrl).diggerIn).toEqual([loading.imgUrl, expect.stringContaining('uploader/')])
})

test('the older entry keeps the photo that was taken before the plate was typed', async ({ page, sim }) => {
  await page.goto('/#/digMachine/digMachineScan?type=1')
  await press(page, '添加装车照')
  await expect(button(page, '查看装车照')).toBeVisible()
  await press(page, '修改')
  await page.locator('.boxes button').nth(2).click()
  // The names are parts of a regular expression, so the alternatives in brackets match either
  // label. The digits are typed one key at a time from the third box on, behind the 粤B that is
  // already there.
  await press(page, ...Array.from('13579'), '(确认|确定)', '确认装车')
  await expect(page).toHaveURL(/digMachineProjectView/)

  await expect
    .poll(() => handedOver(sim))
    .toMatchObject([{ car_plate_number: '粤B13579', imgUrl: expect.stringContaining('uploader/') }])
  // A typed plate is also added to the known plates on the server, once.
  await expect
    .poll(() => sim.calls('/diggerapi/digger/addDiggerPlate'))
    .toMatchObject([{ params: { plate: ['粤B13579'] } }])
})

test('a swiped truck is removed from the waiting list, and never loaded', async ({ page, sim }) => {
  await page.goto('/#/digMachine/forLoading')
  const truck = page.locator('.van-swipe-cell').filter({ hasText: '粤BD12345' })
  async function swipe() {
    await swipeLeft(truck, 20)
  }
  const remove = truck.getByRole('button', { name: '删除' })

  await swipe()
  await expect(remove).toBeInViewport({ ratio: 0.9 })
  // A tap on an opened row must close it and not load the truck. The empty list of camera calls at
  // the end confirms that none of these touches counted as a loading.
  await truck.tap()
  await expect(remove).not.toBeInViewport({ ratio: 0.1 })
  await swipe()
  await remove.click()
  await press(page, '确认')
  await expect(toast(page)).toHaveText('删除成功')
  await expect(truck).toHaveCount(0)
  expect(await sim.calls('opencamera')).toEqual([])
})

test('a waiting truck is loaded once, and the driver goes off duty', async ({ page, sim }) => {
  await page.goto('/#/digMachine/forLoading')
  const trucks = page.getByRole('article')
  await expect(trucks).toHaveCount(4)
  await trucks.first().dblclick()
  await expect(page.getByText('【粤BD12345】装土成功!')).toBeVisible()
  // Counts a call only when the phone has replied to it. Reloading before that could lose the note
  // that the truck was loaded, and the truck would be back in the list.
  const remembers = (plate: string) => (call: Call) =>
    call.reply && JSON.stringify(call.params).includes(plate)
  await expect.poll(async () => (await sim.calls('saveData')).some(remembers('粤BD12345'))).toBe(true)
  await page.reload()
  await expect(trucks).toHaveCount(3)
  await expect.poll(() => sim.calls('opencamera')).toHaveLength(1)

  // A phone that doesn't tell the time of the loading.
  await answerNext(page, 'opencamera', { status: 0, data: { plateNumber: '粤B68R21' } })
  await trucks.first().click()
  await expect.poll(async () => (await sim.calls('saveData')).some(remembers('粤B68R21'))).toBe(true)
  await page.reload()
  await expect(trucks).toHaveCount(2)

  await press(page, '补录', '确认')
  await expect(toast(page)).toHaveText('请完善车牌')
  // The plate is entered key by key, so the string is split into its seven characters.
  await press(page, ...Array.from('京C13579'), '确认')
  await expect(page.getByText('【京C13579】装土成功!')).toBeVisible()
  await page.getByText('今日我的装土').click()
  await expect(trucks.filter({ hasText: '粤BD12345' }).first()).toContainText('李铁牛')

  await press(page, '返回', '下班', '确认')
  await expect(page).toHaveURL(/digMachineProjectView/)
  await expect.poll(() => sim.calls('/api/digger/goOffWork')).toHaveLength(1)
})
