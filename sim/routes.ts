import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { ResolvedConfig } from 'vite'
import { bundle } from './bundle.ts'
import { controls } from './control.ts'
import { bodyOf, send } from './http.ts'
import { picture } from './pictures.ts'
import { answer } from './servers.ts'
import { signIn, type World } from './world.ts'

export interface Exchange {
  request: IncomingMessage
  response: ServerResponse
  world: World
  /** What follows the route. */
  path: string
  query: URLSearchParams
}

export type Route = (exchange: Exchange) => unknown

/** What the simulator answers, by the beginning of the address; the rest is the app's. */
export const routesFor = ({ env, publicDir }: ResolvedConfig): Record<string, Route> => ({
  [`/${env.VITE_BRIDGE_SCRIPT}`]: async ({ response, world }) => {
    const simulation = JSON.stringify({ world: world.id, phone: world.phone })
    const script = world.phone.native
      ? `const simulation = ${simulation};\n${await bundle('phone/bridge.ts')}`
      : '// An ordinary browser has no native app.'
    send(response, script, 'text/javascript')
  },
  '/static/baseConfig.js': async ({ request, response }) => {
    const origin = `http://${request.headers.host}`
    const addresses = {
      PRO_api: `${origin}/sim/api`,
      PRO_ware_api: `${origin}/sim/ware`,
      PRO_info_api: `${origin}/sim/info`,
      imgUrl: `${origin}/sim/img/`,
      pageUrl: origin,
    }
    const script = await readFile(`${publicDir}/static/baseConfig.js`, 'utf8')
    // Asking Intl for the zone's name takes longer than all the rest; most zones need no name.
    const changed = `Object.assign(window.AppBaseConfig, ${JSON.stringify(addresses)})
      const hours = new Date().getTimezoneOffset() / 60
      const zone = hours % 1 ? Intl.DateTimeFormat().resolvedOptions().timeZone : 'Etc/GMT' + (hours < 0 ? '' : '+') + hours
      document.cookie = 'zone=' + encodeURIComponent(zone) + '; path=/'`
    send(response, [await bundle('objectStorage.ts'), script, changed].join('\n'), 'text/javascript')
  },
  '/sim/api': overNetwork((exchange) => serve('api', exchange)),
  '/sim/ware': overNetwork((exchange) => serve('ware', exchange)),
  '/sim/info': overNetwork((exchange) => serve('info', exchange)),
  '/sim/img/': overNetwork(({ response, world, path }) => {
    const { type, body } = picture(world, path)
    send(response, body, type)
  }),
  '/sim/control/': async ({ request, response, world, path }) => {
    const result = await controls[path]?.(world, JSON.parse((await bodyOf(request)) || '{}'))
    send(response, JSON.stringify(result ?? null), 'application/json', controls[path] ? 200 : 404)
  },
  '/sim/panel.js': async ({ response }) => send(response, await bundle('panel/panel.ts'), 'text/javascript'),
  '/sim/': async ({ response, world }) => {
    // Who comes for the first time stands at a gate at once.
    if (!world.log.size && !world.phone.user) signIn(world, { role: 4 })
    send(response, await readFile(new URL('panel/index.html', import.meta.url), 'utf8'), 'text/html')
  },
})

/** Answers for one of the servers. */
async function serve(server: string, { request, response, world, path, query }: Exchange) {
  const text = await bodyOf(request)
  const body = await answer(world, {
    server,
    method: request.method ?? 'GET',
    path,
    data: text ? JSON.parse(text) : Object.fromEntries(query),
    authorization: request.headers.authorization,
  })
  send(response, JSON.stringify(body), 'application/json', body.status === 401 ? 401 : 200)
}

/** Lets a request through as well as the world's network does. */
const overNetwork =
  (route: Route): Route =>
  async (exchange) => {
    const { request, response, world } = exchange
    const { network } = world.phone
    if (network === 'off') return request.socket.destroy()
    if (network === 'failing') return send(response, '{}', 'application/json', 502)
    if (network === 'slow') await new Promise((resolve) => setTimeout(resolve, 3000))
    return route(exchange)
  }
