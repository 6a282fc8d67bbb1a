import { longTrack } from './bigSite.mjs'
import { median, short } from './measure.mjs'

const visits = 5
const ORDERS = '/api/car/carCountList'

const table = (length, name, cell) =>
  Object.fromEntries(Array.from({ length }, (_, i) => [`${name}${i + 1}`, cell]))

/** A page, its large answer, and what shows when that is drawn. `button` asks for it, if the page doesn't. */
const subjects = (order) => ({
  'order list of 2,000 rows': {
    role: 1,
    hash: '/common/orderList',
    path: ORDERS,
    data: Array.from({ length: 2000 }, (_, id) => ({ ...order, id, order_sn: `SN${id}` })),
    drawn: 'article',
  },
  'price table of 30 × 10 × 8': {
    role: 4,
    hash: '/siteAdmin/configPrice',
    path: '/api/price/getPriceListByMuck',
    data: table(30, '场', table(10, '土', table(8, '', { id: 7, price: '9.00' }))),
    drawn: 'fieldset button',
  },
  'track of 10,000 points': {
    role: 1,
    hash: '/common/orderList',
    button: '查看轨迹',
    path: '/api/car/getCarHistoryNew',
    data: { result: longTrack() },
    drawn: '[role=dialog] path.line',
  },
})

/** Runs in the page: the time from the last byte of the answer to the first frame that shows it. */
async function timeDrawing({ path, drawn }) {
  const end = performance.now() + 60_000
  do {
    if (performance.now() > end) throw new Error(`No ${drawn} at ${location.hash}`)
    await new Promise(requestAnimationFrame)
  } while (!document.querySelector(drawn))
  await new Promise((painted) => setTimeout(painted))
  const answer = performance.getEntriesByType('resource').findLast(({ name }) => name.endsWith(path))
  return performance.now() - answer.responseEnd
}

async function visit(context, address, order, { hash, button, path, data, drawn }) {
  const page = await context.newPage()
  const answer = (to, data) => page.route(`**${to}`, (route) => route.fulfill({ json: { status: 0, data } }))
  await answer(ORDERS, [order])
  await page.goto(`${address}#${button ? hash : '/setting'}`)
  await page.locator(button ? '.order-track path.line' : 'h1').waitFor()
  await page.waitForLoadState('networkidle')
  // The browser keeps only 250 timings, and the gate's prefetched files use them up.
  await page.evaluate(() => performance.clearResourceTimings())
  await answer(path, data)
  const [time] = await Promise.all([
    page.evaluate(timeDrawing, { path, drawn }),
    button ? page.getByText(button).first().click() : page.goto(`${address}#${hash}`),
  ])
  await page.close()
  return time
}

/** A phone of its own: when another user signs in on a phone, the app starts anew. */
async function openPhone(browser, address, role) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const post = (path, data) => context.request.post(address + path, { data })
  await context.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await post('sim/control/signIn', { role })
  await post('sim/control/phone', { hasMap: true })
  return context
}

/** Large answers, each drawn for the first time since the app's start. */
export async function measureDrawing(browser, address) {
  const body = JSON.stringify({ projectId: 101 })
  const { data: orders } = await (await fetch(`${address}sim/api${ORDERS}`, { method: 'POST', body })).json()
  const order = orders.find(({ finish_time }) => finish_time)

  const rows = {}
  for (const [what, subject] of Object.entries(subjects(order))) {
    const context = await openPhone(browser, address, subject.role)
    const times = []
    while (times.length < visits) times.push(await visit(context, address, order, subject))
    await context.close()
    rows[what] = { 'answer to screen (ms)': short(median(times)), 'at most': 300 }
  }
  return rows
}
