/*
 * Follows an export from the button to the finished spreadsheet. startExport signs in and sets it
 * off; exportedRows waits until the page has reported the file to the server, then fetches that
 * file from the simulated storage and reads its rows. The long export is paused halfway with
 * holdAt, so that the test can move to another page while it runs. The last test breaks the
 * storage and expects a message but no report.
 */
import type { Page } from '@playwright/test'
import { haveOrders } from '../../scripts/bench/bigSite.mjs'
import type { SiteOrder } from '../../src/api/endpoints/order'
import { goToWork } from '../gate/steps'
import { readSheet } from './readSheet'
import { expect, test, type Surroundings } from '../support'

const entries = (page: Page) => page.locator('article:visible')

async function startExport(page: Page, sim: Surroundings) {
  await goToWork(page, sim, 101)
  await page.goto('/#/common/exportData')
  await page.getByRole('button', { name: '确认导出' }).click()
}

async function exportedRows(page: Page, sim: Surroundings) {
  // The name of the file is known only from this call, so it has to be awaited first. The long
  // timeout also covers the export of 20,000 orders.
  await expect.poll(() => sim.calls('/api/order/uploadExcel'), { timeout: 40_000 }).toHaveLength(1)
  const [{ params }] = await sim.calls('/api/order/uploadExcel')
  const { file } = params as { file: string }
  const stored = await page.request.get(`/sim/img/${encodeURI(file)}`)
  return { file, rows: readSheet(await stored.body()) }
}

/** Lets the export read up to a page, and the rest when the test says so. */
function holdAt(pageNumber: number) {
  // A promise runs its executor at once, so goOn is set before holdAt returns; the exclamation
  // mark tells the compiler so.
  let goOn!: () => void
  const held = new Promise<void>((resolve) => (goOn = resolve))
  // Gives false for other pages and the pending promise for the chosen one. Once goOn has been
  // called the promise stays resolved, and asking for that page again no longer waits.
  return { goOn, before: (asked: number) => asked === pageNumber && held }
}

test("the day's orders go into a spreadsheet, which is handed to the phone", async ({ page, sim }) => {
  await startExport(page, sim)
  const { file, rows } = await exportedRows(page, sim)

  // The reply the page itself received serves as the source of the expected rows, so their order
  // is compared as well.
  const read = (await sim.calls('/api/count/projectOrderCountList')).pop()!
  const orders = (read.reply as { data: { data: SiteOrder[] } }).data.data
  expect(read.params).toMatchObject({ projectId: 101, page: 1, pageSize: 300, sort: 1, workType: '24' })
  // One header row, then one row per order. A carhopper of 18 must read 18方, while zero or an
  // empty one needs a unit that ends in 吨; an order without a muckplace reads 自倒.
  expect(rows).toEqual([
    ['序号', '工单编号', '工地名称', '车队名称', '车牌号码', '计量单位', '渣土类型', '倒土方式', '放行时间'],
    ...orders.map((order, i) => [
      i + 1,
      order.order_sn,
      order.project_title,
      order.car_company,
      order.car_plate_number,
      expect.stringMatching(Number(order.carhopper) ? `^${order.carhopper}方$` : '吨$'),
      order.mucktype,
      order.muckplace || '自倒',
      order.finish_time,
    ]),
  ])

  await expect(entries(page).first()).toContainText('导出人: 王小敏')
  await expect(entries(page).first()).toContainText('滨江新城一期土石... |')
  await entries(page).first().getByRole('button', { name: '下载' }).click()
  await expect
    .poll(() => sim.calls('sendFileToWX'))
    .toMatchObject([
      { params: { title: file.split('/').pop(), fileData: `/${file}`, fileExtension: '.xlsx' } },
    ])
})

test('20,000 orders are exported while the user looks at the order table', async ({ page, sim }) => {
  // At 300 orders a page, 20,000 orders take 67 pages, so page 34 is about halfway. Holding it
  // there keeps the progress text still long enough to be checked.
  const { before, goOn } = holdAt(34)
  await haveOrders(page, 20_000, before)
  await startExport(page, sim)
  await expect(entries(page).first()).toContainText('数据生成中… 42%', { timeout: 20_000 })

  // Only the part after the # changes, so the document is not loaded anew and the running export
  // lives on.
  await page.goto('/#/common/statOrderList')
  await expect
    .poll(async () => (await sim.calls('/api/count/projectOrderCountList')).length)
    .toBeGreaterThan(0)
  // Blocks the main-thread writer: the export must use the worker.
  await page.route('**/assets/orderSheet-*.js', (route) => route.abort())
  // Released only after the block above is in place; otherwise the rest could be written before it
  // takes effect.
  goOn()

  const { rows } = await exportedRows(page, sim)
  // The header makes it 20,001 rows, so index 20,000 is the last order.
  expect(rows).toHaveLength(20_001)
  expect(rows[20_000].slice(0, 2)).toEqual([20_000, 'SN20000'])
})

test('an export whose file the storage does not take ends with a message', async ({ page, sim }) => {
  await page.route('**/sim/storage/**', (route) => route.abort())
  await startExport(page, sim)
  await expect(page.getByText('下载失败，请重试')).toBeVisible({ timeout: 20_000 })
  await expect(page.getByText('数据生成中…')).toBeHidden()
  // The server must not be told of a file that was never stored.
  expect(await sim.calls('/api/order/uploadExcel')).toEqual([])
})
