import type { Page, Request } from '@playwright/test'
import type { Message } from '../../sim/world'

/** Long enough that only a real hang exceeds it, however busy the machine is. */
export const PATIENCE = 15_000

/** An error with the place where it was thrown. */
const brief = (stack: string) => stack.split(/\n\s*/, 2).join(' ')

/** Follows what a page asks of its servers and its phone, and what it throws. */
export function watch(page: Page, origin: string) {
  /** Requests and native calls without an answer, with their names. */
  const open = new Map<Request | string, string>()
  const errors: string[] = []
  let changes = 0

  function note(key: Request | string, name?: string) {
    changes++
    if (name) open.set(key, name)
    else open.delete(key)
  }

  page.on('request', (request) => {
    const url = request.url()
    if (url.startsWith('http') && !url.startsWith(origin)) errors.push(`the simulator lacks ${url}`)
    else note(request, url)
  })
  page.on('requestfinished', (request) => note(request))
  // A fetch whose body nobody reads never finishes.
  page.on('response', (reply) => reply.request().resourceType() === 'fetch' && note(reply.request()))
  page.on('requestfailed', (request) => note(request))
  // The phone tells its world of each call, and again with the reply.
  page.on('websocket', (socket) => {
    if (!socket.url().endsWith('/sim/link')) return
    socket.on('framesent', ({ payload }) => {
      const { call }: Message = JSON.parse(String(payload))
      if (call) note(call.id, call.reply ? undefined : call.name)
    })
  })
  // After a reload, the requests of the previous start will never be answered.
  page.on('request', (request) => request.isNavigationRequest() && open.clear())

  page.on('pageerror', (error) => errors.push(`uncaught: ${brief(error.stack || error.message)}`))
  page.on('console', (line) => {
    // The browser logs each request that the simulated network has lost.
    const isLost = line.text().includes('net::ERR_') && line.location().url.includes('/sim/')
    // Without a tap, the usual browser opens the native app only once.
    const isAppLink = line.text().startsWith("Not allowed to launch 'trv:")
    if (line.type() === 'error' && !isLost && !isAppLink)
      errors.push(`logged: ${brief(line.text())} (${line.location().url})`)
  })

  const twoFrames = () =>
    page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))

  return {
    /** The errors since the last call. */
    takeErrors: () => errors.splice(0),

    /** Waits until everything is answered and rendered, and has led to no further request. */
    async settled() {
      const deadline = Date.now() + PATIENCE
      for (let seen = -1; seen !== changes || open.size; await twoFrames()) {
        if (Date.now() > deadline) throw new Error(`never at rest: ${[...open.values()].join(', ')}`)
        seen = changes
      }
    },
  }
}
