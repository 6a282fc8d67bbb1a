import type { Page, Request } from '@playwright/test'

/** The app marks the body while the next page is coming. */
const BUSY = 'html[aria-busy=true], body[aria-busy=true]'

/** A limit, because a page that polls or prints a long run never becomes idle. */
const MOST_ROUNDS = 10

/** Runs in the page. Marks it busy on `history.back()`, which reaches the app only a moment later. */
function markStepsBack() {
  const { navigation } = window as unknown as { navigation: { currentEntry: { index: number } } }
  const go = history.go.bind(history)
  history.go = (steps = 0) => {
    if (steps < 0 && navigation.currentEntry.index + steps >= 0) document.documentElement.ariaBusy = 'true'
    go(steps)
  }
  history.back = () => history.go(-1)
  addEventListener('popstate', () => (document.documentElement.ariaBusy = null))
}

/** Runs in the page. Keeps a toast up while the next page loads: the journey may be about to read it. */
function holdMessages(busy: string) {
  let holds: [Element, Animation][] = []
  const hold = (message: Element, time: number) => message.animate({ display: ['flex', 'flex'] }, time)

  new MutationObserver(() => {
    const all = document.querySelectorAll<HTMLElement>('.van-toast:not(.van-toast--loading), .van-notify')
    const shown = [...all].filter(
      (one) => one.style.display !== 'none' || holds.some(([held]) => held === one),
    )
    for (const [, animation] of holds) animation.cancel()
    holds = document.querySelector(busy) ? shown.map((one) => [one, hold(one, Infinity)]) : []
    for (const one of shown) hold(one, 1000)
  }).observe(document, { subtree: true, attributeFilter: ['aria-busy'] })
}

/** Tracks the pending requests, except those that the journey intercepts itself. */
function followRequests(page: Page) {
  const underWay = new Map<Request, () => void>()
  const ends = new Set<Promise<unknown>>()
  const end = (request: Request) => underWay.get(request)?.()
  const endAll = () => underWay.forEach((done) => done())

  page.on('request', (request) => {
    if (!['xhr', 'fetch'].includes(request.resourceType())) return
    const ending = new Promise<void>((done) => underWay.set(request, done)).then(() => {
      underWay.delete(request)
      ends.delete(ending)
    })
    ends.add(ending)
  })
  // A fetch whose body nobody reads never finishes.
  page.on('response', (reply) => reply.request().resourceType() === 'fetch' && end(reply.request()))
  page.on('requestfinished', end).on('requestfailed', end)
  page.on('domcontentloaded', endAll).on('close', endAll)

  const route = page.route.bind(page)
  page.route = (address, handle, options) =>
    route(address, (one, request) => (end(request), handle(one, request)), options)
  return ends
}

/**
 * Keeps a journey from overtaking its page, however fast or slow the machine is. The old page stays on the
 * screen until the next one has loaded, often under the new address already: taps and assertions wait for
 * that. Navigating from outside the page also waits for the pending requests.
 */
export function keepPace(page: Page) {
  const requests = followRequests(page)
  // The journey may end meanwhile.
  const arrived = () => page.waitForFunction((busy) => !document.querySelector(busy), BUSY).catch(() => {})
  /** True if the phone had work to do. A page that is just leaving has no phone. */
  const hearPhone = () => page.evaluate('window.untilInStep?.()').catch(() => false)

  async function answered() {
    for (let round = 0; round < MOST_ROUNDS; round++) {
      if (!(await hearPhone()) && !requests.size) return
      await Promise.all(requests)
    }
  }

  async function atRest() {
    if (page.url() === 'about:blank') return
    await arrived()
    await answered()
  }

  const fromRest =
    <Args extends unknown[], Result>(navigate: (...args: Args) => Promise<Result>) =>
    (...args: Args) =>
      atRest().then(() => navigate(...args))
  page.goto = fromRest(page.goto.bind(page))
  page.goBack = fromRest(page.goBack.bind(page))
  page.goForward = fromRest(page.goForward.bind(page))
  page.reload = fromRest(page.reload.bind(page))
  void Promise.allSettled([
    page.addInitScript(markStepsBack),
    page.addInitScript(holdMessages, BUSY),
    page.addLocatorHandler(page.locator(BUSY).first(), arrived, { noWaitAfter: true }),
  ])

  return { answered, atRest, hearPhone }
}

export type Pace = ReturnType<typeof keepPace>
