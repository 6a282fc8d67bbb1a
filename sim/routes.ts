/*
 * Maps the simulator's paths to handlers, each of which gets an Exchange and writes its own
 * response. Pictures, storage, videos and the three servers first pass through `overNetwork`,
 * which may use up the response, in which case the handler must stop. The control and panel routes
 * skip it, so they still respond while the simulated phone is offline. Calls to the servers go on
 * to `answer`; those lost on the way are reported to the world here instead.
 */
import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { ResolvedConfig } from 'vite'
import { Role } from '../src/utils/roles.ts'
import { deviceAddress } from './address.ts'
import { bundle } from './bundle.ts'
import { controls } from './control.ts'
import { bodyOf, send } from './http.ts'
import { picture } from './pictures.ts'
import { answer } from './server/answer.ts'
import { store } from './server/storage.ts'
import { sendKit, sendVideo } from './video/service.ts'
import { signIn, tell, type World } from './world.ts'

export interface Exchange {
  request: IncomingMessage
  response: ServerResponse
  world: World
  /** What follows the route. */
  path: string
  query: URLSearchParams
}

/**
 * The result is `unknown` because handlers reply through `response`; what they return is just the
 * value of their last expression.
 */
export type Route = (exchange: Exchange) => unknown

/** The simulator's handlers by path prefix; all other addresses go to the app. */
export const routesFor = ({ env, publicDir }: ResolvedConfig): Record<string, Route> => ({
  [`/${env.VITE_BRIDGE_SCRIPT}`]: sendBridge,
  '/testpages/bridge.js': sendBridge,
  '/testpages/debug.js': ({ response }) => send(response, '', 'text/javascript'),
  '/sim/weighbridge': ({ response, world }) => {
    const Location = `/testpages/test.html?host=${deviceAddress(world, 'entry', 'bytescale')}`
    response.writeHead(302, { Location }).end()
  },
  '/static/baseConfig.js': async ({ request, response, world }) => {
    // Taken from the request, so the addresses below work under whatever host name the browser
    // used.
    const origin = `http://${request.headers.host}`
    // `{device}` has no dollar sign and stays in the text as a placeholder. When isOnlineCar is
    // false, the spread adds nothing, so the key is absent rather than false.
    const settings = {
      PRO_api: `${origin}/sim/api`,
      PRO_ware_api: `${origin}/sim/ware`,
      PRO_info_api: `${origin}/sim/info`,
      imgUrl: `${origin}/sim/img/`,
      videoHost: `${origin}/sim/video/{device}`,
      pageUrl: origin,
      amapUrl: `${origin}/sim/map.js`,
      ...(world.phone.isOnlineCar && { isOnlineCar: true }),
    }
    // Read anew for each request, so an edit to the file shows on the next load.
    const script = await readFile(`${publicDir}/static/baseConfig.js`, 'utf8')
    // Asking Intl for the zone's name takes longer than all the rest; most zones need no name.
    const changed = `Object.assign(window.AppBaseConfig, ${JSON.stringify(settings)})
      const hours = new Date().getTimezoneOffset() / 60
      const zone = hours % 1 ? Intl.DateTimeFormat().resolvedOptions().timeZone : 'Etc/GMT' + (hours < 0 ? '' : '+') + hours
      document.cookie = 'zone=' + encodeURIComponent(zone) + '; path=/'`
    // The order matters: `changed` assigns into window.AppBaseConfig, which must exist by then,
    // and its values win over the file's. For the zone, UTC+8 has an offset of -480 minutes, so
    // hours is -8 and the name is Etc/GMT-8; these names carry the reversed sign. At UTC+5:30
    // hours is -5.5, and Intl is asked.
    send(response, [await bundle('objectStorage.ts'), script, changed].join('\n'), 'text/javascript')
  },
  '/static/players/': sendKit,
  '/sim/video/': async (exchange) => (await overNetwork(exchange)) || sendVideo(exchange),
  '/sim/api': serve('api'),
  '/sim/ware': serve('ware'),
  '/sim/info': serve('info'),
  '/sim/img/': async (exchange) => {
    // A reason means that the request has already been answered or cut off, so nothing more may be
    // written.
    if (await overNetwork(exchange)) return
    const { type, body } = picture(exchange.world, exchange.path)
    send(exchange.response, body, type)
  },
  '/sim/storage/': async (exchange) => (await overNetwork(exchange)) || store(exchange),
  '/sim/control/': async ({ request, response, world, path }) => {
    // An empty body counts as `{}`, so a control without parameters can be called with no body.
    const result = await controls[path]?.(world, JSON.parse((await bodyOf(request)) || '{}'))
    // JSON.stringify(undefined) gives no text, hence the `null`. An unknown control also sends
    // `null`, but with status 404.
    send(response, JSON.stringify(result ?? null), 'application/json', controls[path] ? 200 : 404)
  },
  '/sim/map.js': async ({ response }) => send(response, await bundle('map/service.ts'), 'text/javascript'),
  '/sim/panel.js': async ({ response }) => send(response, await bundle('panel/panel.ts'), 'text/javascript'),
  '/sim/': async ({ response, world }) => {
    // A first-time visitor is signed in as the site administrator.
    if (!world.log.size && !world.phone.user) signIn(world, { role: Role.siteAdmin })
    send(response, await readFile(new URL('panel/index.html', import.meta.url), 'utf8'), 'text/html')
  },
})

/**
 * Puts the world's state in front of the bundled bridge as a constant, so the script has it at
 * once without another request.
 */
async function sendBridge({ response, world }: Exchange) {
  const simulation = JSON.stringify({ world: world.id, phone: world.phone, firstTurn: Date.now() * 100 })
  const script = world.phone.native
    ? `const simulation = ${simulation};\n${await bundle('phone/bridge.ts')}`
    : '// An ordinary browser has no native app.'
  send(response, script, 'text/javascript')
}

/** The members of a query; lists come as `ids[]=1&ids[]=2`. */
const fieldsOf = (query: URLSearchParams) =>
  Object.fromEntries(
    [...query].map(([name, value]) =>
      name.endsWith('[]') ? [name.slice(0, -2), query.getAll(name)] : [name, value],
    ),
  )

/** Answers for one of the servers. */
const serve =
  (server: string): Route =>
  async (exchange) => {
    const { request, response, world, path, query } = exchange
    // The body is read before the network state applies, so that a lost call can still be reported
    // with its parameters.
    const text = await bodyOf(request)
    // Without a body the fields come from the query, as texts: `page=2&ids[]=1&ids[]=2` becomes
    // page '2' and ids ['1', '2'].
    const data = text ? JSON.parse(text) : fieldsOf(query)
    const lost = await overNetwork(exchange)
    if (lost) return tell(world, { call: { id: randomUUID(), name: path, params: data, lost } })

    const { method = 'GET', headers } = request
    // A missing header gives NaN, which `||` turns into undefined; a turn of 0 would count as
    // missing too.
    const [authorization, turn] = [headers.authorization, Number(headers.turn) || undefined]
    const body = await answer(world, { server, method, path, data, authorization, turn })
    // The line is cut after the endpoint has run, so its changes to the world stay although the
    // client hears nothing. With the network off, it never runs.
    if (headers['lose-answer']) return cutLine(request)
    // Only 401 becomes the HTTP status. Other refusals travel as 200 with their status in the
    // body.
    send(response, JSON.stringify(body), 'application/json', body.status === 401 ? 401 : 200)
  }

/** With an invalid reply: after a plain close the browser would send the request again. */
const cutLine = (request: IncomingMessage) => void request.socket.end('no network')

/** Applies the world's network state to a request. Gives the reason when it is lost. */
async function overNetwork({ request, response, world }: Exchange) {
  const { network } = world.phone
  if (network === 'off') {
    cutLine(request)
    return 'no network'
  }
  if (network === 'failing') {
    send(response, '{}', 'application/json', 502)
    return 'bad gateway (502)'
  }
  // The delay comes before the handler's work, so changes to the world are late as well. Then
  // nothing is returned, and the request goes on.
  if (network === 'slow') await new Promise((resolve) => setTimeout(resolve, 3000))
}
