/*
 * Plays the sale of soil tickets from the batch to the paper: generating, printing, voiding and
 * searching them, and hiding values from a limited administrator. `openSite` and `openBatches`
 * bring the page to a loaded state, and `askPrint` fills in a range that the test then confirms.
 * Prints are judged by the jobs that reach the simulated printer, through the code that `codeOf`
 * finds in them. Tests with long waits replace the page's clock before it loads, and then move the
 * time on themselves.
 */
import type { Page } from '@playwright/test'
import jsQR from 'jsqr'
import type { PrintJob } from '../../src/print/elements'
import { Role } from '../../src/utils/roles'
import { buttonWith } from '../steps'
import { expect, test, type Surroundings } from '../support'

const printDialog = (page: Page) => page.getByRole('dialog', { name: '打印土票' })
/**
 * Finds a batch by any text on its card. The text has to be unique in the list, or the actions on
 * the result fail for having several matches.
 */
const batchOf = (page: Page, site: string) => page.getByRole('article').filter({ hasText: site })
/**
 * Gives undefined for a sheet without a code, which the tests expect of some prints.
 */
const codeOf = (job: unknown) => (job as PrintJob).data.find(({ type }) => type === 2)?.printContent

async function openSite(page: Page, sim: Surroundings) {
  await sim.signIn(Role.placeBoss)
  await page.goto('/#/placeBoss/home')
  await page.getByText('坪山渣土场').click()
  await page.getByText('车数：12车').waitFor()
}

/**
 * Also waits for the printer, because a print asked for before it is connected is turned down.
 */
async function openBatches(page: Page, sim: Surroundings) {
  await openSite(page, sim)
  await buttonWith(page, '土票管理').click()
  await page.getByText('批次合计：4').waitFor()
  await expect(page.getByText('已连接')).toBeVisible()
}

/**
 * Leaves the dialog open, so that a test can correct the range or choose other options before it
 * confirms.
 */
async function askPrint(page: Page, site: string, start: number, end: number) {
  await batchOf(page, site).getByRole('button', { name: '打印土票' }).click()
  const ends = printDialog(page).getByPlaceholder('请输入')
  await ends.first().fill(String(start))
  await ends.last().fill(String(end))
}

test('the boss generates a batch in spite of a lost request, prints of it, and voids it', async ({
  page,
  sim,
}) => {
  await page.clock.install()
  await openBatches(page, sim)
  await buttonWith(page, '生成土票').click()
  // Some entries are meant to come out differently in the request: the space in the name
  // disappears, and the size 150 is cut to 99. The total shown is 200 × 15 = 3000.
  const typed = {
    泥头: '宝安 新港',
    购票人: '林海',
    联系方式: '13900000002',
    车斗大小: '150',
    土票数量: '200',
    票面金额: '15',
  }
  for (const [label, text] of Object.entries(typed)) await page.getByLabel(label).fill(text)
  await expect(page.getByText('￥3000.00')).toBeVisible()
  await buttonWith(page, '好土').click()
  // The typed type wins over the one selected a moment before: the request has to say 淤泥.
  await page.getByPlaceholder('＋其他').fill('淤泥')

  await page.route('**/api/ticket/create', (route) => route.abort(), { times: 1 })
  await buttonWith(page, '确定生成').click()
  await expect(page.getByText('网络信号差，请检查网络!')).toBeVisible()
  await page.clock.runFor(2000)
  // The retry is a double click, and still there may be one new batch. The type was to be added
  // once too, however often the button was pressed.
  await buttonWith(page, '确定生成').dblclick()
  await expect(page.getByText('批次合计：5')).toBeVisible()
  await expect.poll(() => sim.sent('/api/type/add')).toHaveLength(1)
  await expect
    .poll(() => sim.sent('/api/ticket/create'))
    .toMatchObject([
      {
        muckPlaceId: 701,
        projectTitle: '宝安新港',
        carHopper: 99,
        count: 200,
        money: 15,
        muckTypeName: '淤泥',
      },
    ])

  const batch = batchOf(page, '宝安新港')
  await batch.getByText('更多').click()
  await expect(batch).toContainText(/单价15.00元.*金额总计3,000.00 元/)
  // One more than the batch has, as it ends at 200. The dialog stays open after the refusal, so
  // the end is corrected in place.
  await askPrint(page, '宝安新港', 1, 201)
  await buttonWith(page, '确定').click()
  await expect(page.getByText('打印的票码范围不在该批次的票码范围内')).toBeVisible()
  await printDialog(page).getByPlaceholder('请输入').last().fill('2')
  // Two sheets for each ticket, the second without a code. Tickets 1 and 2 therefore give four
  // jobs: code, undefined, code, undefined.
  await page.getByText('两联').click()
  await buttonWith(page, '确定').click()
  await expect(printDialog(page)).toBeHidden()
  // The page's timers run on the installed clock, so the run of prints needs this push to get on.
  await page.clock.runFor(4000)
  await expect
    .poll(async () => (await sim.sent('Print')).map(codeOf))
    .toEqual(['TP00701000005-1', undefined, 'TP00701000005-2', undefined])

  await batch.getByText('打印记录').click()
  await expect(page.getByText('1/200 ~ 2/200')).toBeVisible()
  await buttonWith(page, '返回').click()
  await batch.getByText('作 废').click()
  await buttonWith(page, '确定').click()
  await expect(batch.getByRole('button')).toHaveText([/更多/, '已作废', '打印记录'])
})

test('the chosen days stay with the list, and neither outlives a restart or a change of site', async ({
  page,
  sim,
}) => {
  await openBatches(page, sim)
  // Confirms the dialog as it opens, which selects today and narrows the four batches to one.
  await buttonWith(page, '选择日期').click()
  await buttonWith(page, '确定').click()
  await expect(page.getByText('批次合计：1')).toBeVisible()
  await buttonWith(page, '打印记录').click()
  await expect(page).toHaveURL(/printRecord/)
  await buttonWith(page, '返回').click()
  await buttonWith(page, '作 废').click()
  await page.getByRole('dialog', { name: '提示' }).getByRole('button', { name: '确定' }).click()
  await expect(buttonWith(page, '已作废')).toBeVisible()
  const today = {
    startTime: expect.stringMatching(/ 00:00:00$/),
    endTime: expect.stringMatching(/ 23:59:59$/),
  }
  // Leaves out the first load, which had no days. Two remain, one for choosing the days and one
  // after voiding. The return from the print records must not have loaded the list again.
  await expect
    .poll(async () => (await sim.sent('/api/ticket/batchList')).slice(1))
    .toMatchObject([today, today])

  await buttonWith(page, '打印记录').click()
  await expect(page).toHaveURL(/printRecord/)
  // The reload stands for a restart. It happens on the page of records, and the list must come
  // back without the chosen days, with its four batches.
  await page.reload()
  await buttonWith(page, '返回').click()
  await expect(page.getByText('批次合计：4')).toBeVisible()

  await batchOf(page, '滨江新城一期').getByText('打印记录').click()
  await expect(page.getByText('打印票码').first()).toBeVisible()
  // With each of these requests failing, a card on the screen could only be a leftover of the
  // first site. The page must offer a retry and no cards, for the batches as well as for the
  // records.
  await page.route(/api\/ticket\//, (route) => route.abort())
  await page.goto('/#/placeBoss/home')
  await page.getByText('龙岗东湖渣土场').click()
  await buttonWith(page, '土票管理').click()
  await expect(buttonWith(page, '重试')).toBeVisible()
  await expect(page.getByRole('article')).toHaveCount(0)
  await page.goto('/#/placeBoss/printRecord?batchNumber=00702000001')
  await expect(page.getByRole('heading', { name: '打印记录' })).toBeVisible()
  await expect(buttonWith(page, '重试')).toBeVisible()
  await expect(page.getByRole('article')).toHaveCount(0)
})

test('nothing is printed without a printer that has answered', async ({ page, sim }) => {
  // The printer's state is asked for but never answered, and that has to count as not connected.
  await sim.set({ late: { getBluetoothState: 'never' } })
  await openSite(page, sim)
  await buttonWith(page, '土票管理').click()
  await buttonWith(page, '打印土票').first().click()
  await expect(page.getByText('请先连接打印机')).toBeVisible()
  await buttonWith(page, '未连接').click()
  await expect.poll(() => sim.calls('openBluetooth')).toHaveLength(1)
})

test('used tickets are not printed again', async ({ page, sim }) => {
  await openBatches(page, sim)
  await askPrint(page, '滨江新城一期', 1, 3)
  await buttonWith(page, '确定').click()
  await expect(page.getByText('该票码范围的土票已全部被使用，无法打印')).toBeVisible()
  await buttonWith(page, '确认').click()

  // Of the four tickets from 9 to 12 three are used, so one job remains, for number 12. The range
  // from 1 to 3 above was used up and printed nothing.
  await askPrint(page, '滨江新城一期', 9, 12)
  await buttonWith(page, '确定').click()
  await expect(page.getByText('该票码范围的土票已有3张被使用')).toBeVisible()
  await buttonWith(page, '确认').click()
  await expect.poll(async () => (await sim.sent('Print')).map(codeOf)).toEqual(['TP00701000002-12'])
})

test('a run of 500 prints each once and in order, while the boss goes on to another site', async ({
  page,
  sim,
}) => {
  // Triples the time limit of the test, as 500 prints take long even with a clock that is moved by
  // hand.
  test.slow()
  await page.clock.install()
  await openBatches(page, sim)
  await askPrint(page, '光明湖水库清淤', 1, 500)
  await buttonWith(page, '确定').click()
  await expect(printDialog(page)).toBeHidden()

  // The simulator remembers only its latest calls.
  const printed = new Map<string, unknown>()
  // Moves the page's clock on by 250 seconds and then collects jobs until there are enough. The
  // map is keyed by the id of the call, so a job seen in several polls counts once, and it keeps
  // the order of arrival.
  async function printUntil(count: number) {
    await page.clock.runFor(250_000)
    await expect
      .poll(
        async () => {
          for (const { id, params } of await sim.calls('Print')) printed.set(id, params)
          return printed.size
        },
        { timeout: 30_000 },
      )
      .toBeGreaterThanOrEqual(count)
  }

  // Half of the run is out when the boss leaves the list. The rest has to be printed while another
  // site is open.
  await printUntil(250)
  await buttonWith(page, '返回').click()
  await expect(page.getByText('工地数据统计')).toBeVisible()
  await page.goBack()
  await page.getByText('大鹏葵涌受纳场').click()
  await expect(page.getByText('暂无数据')).toBeVisible()
  await printUntil(500)

  const jobs = [...printed.values()] as PrintJob[]
  // Compares the whole sequence, so a ticket that is missing, doubled or out of turn would show
  // up.
  expect(jobs.map(codeOf)).toEqual(Array.from({ length: 500 }, (_, i) => `TP00701000004-${i + 1}`))
  // The last job must have as many elements as the first, so the change of site hasn't thinned out
  // the tickets.
  expect(jobs[499].data).toHaveLength(jobs[0].data.length)
})

test('a long press deletes a soil type of the site, a short one chooses it', async ({ page, sim }) => {
  await openBatches(page, sim)
  // Fails the first load of the soil types, and lets the retry through.
  await page.route('**/api/type/list', (route) => route.abort(), { times: 1 })
  await buttonWith(page, '生成土票').click()
  await expect(page.getByText('网络信号差，请检查网络!')).toBeVisible()
  await buttonWith(page, '重试').click()
  await buttonWith(page, '石渣').click()
  await expect(buttonWith(page, '石渣')).toHaveAttribute('aria-pressed', 'true')
  // The click before has left the pointer on the button. Holding it down until the question
  // appears makes this a long press, whatever time that takes.
  await page.mouse.down()
  await expect(page.getByText('确认删除土类型：石渣？')).toBeVisible()
  await page.mouse.up()
  await buttonWith(page, '仍要删除').click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(buttonWith(page, '石渣')).toBeHidden()
})

test('the boss searches the tickets of today, and finds them as he left them', async ({ page, sim }) => {
  await openSite(page, sim)
  await page.getByRole('tab', { name: '购票人' }).click()
  await page.getByPlaceholder('请输入购票人搜索').fill('黄')
  await expect(page.getByText('车数：6车')).toBeVisible()
  await page.getByRole('article').first().click()
  await expect(page).toHaveURL(/ticketDetail\?id=\d+/)
  // Coming back from a ticket must find the search as it was, with its text still in the field.
  await page.goBack()
  await expect(page.getByPlaceholder('请输入购票人搜索')).toHaveValue('黄')

  await page.getByRole('tab', { name: '泥头' }).click()
  await expect(page.getByText('车数：12车')).toBeVisible()
  await buttonWith(page, '滨江新城一期').click()
  await expect(page.getByRole('article')).toHaveCount(6)
  await page.getByPlaceholder('请输入泥头搜索').fill('没有')
  await expect(page.getByText('车数：0车')).toBeVisible()
  await expect(page.getByText('暂无数据')).toBeVisible()
})

test('a limited administrator sees no hidden value, also after a reload with a slow answer', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.placeAdmin, 28)
  // Runs in each new document before the app's own scripts, so it also catches a value that is on
  // the screen just for a moment. The first find could be gone by the end, so it goes into the
  // session storage, which outlives the reload.
  await page.addInitScript(() => {
    const hidden = /0070100000\d|陈建国|黄志强|\d\/(50|100)|总计\d/
    new MutationObserver(() => {
      const seen = hidden.exec(document.body?.textContent ?? '')
      if (seen) sessionStorage.setItem('seen', seen[0])
    }).observe(document, { subtree: true, childList: true, characterData: true })
  })
  await page.goto('/#/placeAdmin/home')
  await page.getByText('坪山渣土场').click()
  await expect(page.getByRole('article').first()).toContainText('票码：****')
  await expect(page.getByRole('tab', { name: '购票人' })).toBeHidden()

  // Never answered, so after the reload the page has to hide the values without hearing from this
  // request.
  await page.route('**/api/user/getSpecialUser', () => {})
  await buttonWith(page, '土票管理').click()
  const batch = batchOf(page, '滨江新城一期')
  await expect(page.getByText('批次合计：4')).toBeVisible()
  await page.reload()
  await batch.getByText('更多').click()
  await expect(batch).toContainText('待使用****张')
  // The prices and the actions on tickets must be absent altogether, not just masked.
  await expect(page.getByText(/单价|作 废|打印土票|生成土票|打印机/)).toHaveCount(0)

  await batch.getByText('打印记录').click()
  await expect(page.getByRole('article').first()).toContainText(/打印票码\s*\*{4}/)
  await page.goBack()
  await batch.getByText('使用记录').click()
  await expect(page.getByRole('article').first()).toContainText(/使用票码\s*\*{4}/)
  await page.getByRole('tab', { name: '未使用' }).click()
  await expect(page.getByRole('article').first()).toContainText('票码****')
  await expect(page.getByRole('tab')).toHaveText([/已使用\s*\*\*/, /未使用\s*\*\*/])
  expect(await page.evaluate(() => sessionStorage.getItem('seen'))).toBeNull()
})

test('a camera reads the serial number from the whole sheet of every layout, and none from a copy', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1600, height: 1000 })
  await page.goto('/sim/')
  await buttonWith(page, 'Show every layout').click()
  const sheets = page.locator('.gallery section', { hasText: 'Soil ticket' }).locator('figure > svg')
  await expect(sheets).toHaveCount(6)

  const codes = []
  for (const sheet of await sheets.all()) {
    const { width, height, pixels } = await sheet.evaluate(async (drawn) => {
      // The sheet is drawn as an image of its own, outside the page. It has to be decoded first,
      // as its size is unknown before that.
      const image = new Image()
      image.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(drawn))}`
      await image.decode()
      const { width, height } = image
      const paper = new OffscreenCanvas(width, height).getContext('2d')!
      paper.drawImage(image, 0, 0)
      // As a text, which leaves the browser much faster than a list.
      const dots = paper.getImageData(0, 0, width, height).data
      // Each colour value becomes a digit: 100 gives 0, and 200 gives 1. Four digits make up a
      // pixel, in the order red, green, blue and alpha.
      return { width, height, pixels: Array.from(dots, (dot) => (dot < 128 ? 0 : 1)).join('') }
    })
    codes.push(
      jsQR(
        Uint8ClampedArray.from(pixels, (dot) => Number(dot) * 255),
        width,
        height,
      )?.data,
    )
  }
  // Five sheets must give the same number, and the sixth, the copy, none.
  expect(codes).toEqual([...Array(5).fill('TP00701000001-30'), undefined])
})
