import { readFileSync } from 'node:fs'
import { runInThisContext } from 'node:vm'
import { http, type HttpCall, type HttpReply } from '@/api/http'
import { callPage, installBridge } from './phone/page'
import { createPhone } from './phone/phone'
import { memoryStorage } from './phone/storage'
import { photo } from './photo'
import { answer } from './server/answer'
import { createWorld, signIn, tell, type PhoneState, type World } from './world'

type Usual = () => Promise<unknown>
type Own = (params: unknown, usual: Usual) => unknown

const servers = /^http:\/\/(api|ware|info)\.sim/

let current: World | undefined

/**
 * A phone and three servers around a unit test, in its own process. Takes the phone's state as the panel
 * does; with a role or an id somebody is signed in: `simulate({ role: Role.siteAdmin })`.
 */
export function simulate({ role, id, ...state }: { role?: number; id?: number } & Partial<PhoneState> = {}) {
  const world = createWorld()
  const own = new Map<string, Own>()
  current = world
  tell(world, { phone: state })
  if (role || id) signIn(world, { role, id })

  const phone = createPhone({
    state: world.phone,
    change: (changed) => tell(world, { phone: changed }),
    storage: memoryStorage(),
    server: async (path, data) => {
      if (world.phone.network === 'off') throw new Error('no network')
      return answer(world, { server: 'api', method: 'POST', path, data: { ...data } })
    },
    people: async () => world.people,
    screen: {
      choose: async (_title, [first]) => first?.[1],
      show() {},
      home() {},
      download: async (url) => photo(url),
    },
    report: (call) => tell(world, { call }),
    // Ignores callbacks from the phone of an earlier test.
    page: (name, ...args) => (world === current ? callPage(name, ...args) : undefined),
  })

  world.listeners.add((message) => phone.receive(message))

  async function respond({ url, method, data, params, headers }: HttpCall): Promise<HttpReply> {
    if (world.phone.network === 'off') throw Object.assign(new Error('Network Error'), { neverLeft: true })
    const [base, server] = servers.exec(url) ?? []
    if (!base) throw new Error(`${url} is at none of the simulated servers`)
    const [path, query] = url.slice(base.length).split('?')
    const fields = JSON.parse(
      JSON.stringify(data ?? params ?? Object.fromEntries(new URLSearchParams(query))),
    )
    const request = { server, method: method.toUpperCase(), path, data: fields }
    const usual = () => answer(world, { ...request, authorization: headers.Authorization })
    const body = await Promise.resolve(own.get(path)?.(fields, usual) ?? usual())
    return { code: (body as { status?: number }).status === 401 ? 401 : 200, body }
  }

  http.send = (call) =>
    new Promise((resolve, reject) => {
      const late = () => reject(new Error(`timeout of ${call.timeout}ms exceeded`))
      const timer = setTimeout(late, call.timeout)
      call.signal.addEventListener('abort', reject)
      respond(call)
        .then(resolve, reject)
        .finally(() => clearTimeout(timer))
    })

  for (const script of ['baseConfig', 'initProjectConfig'])
    runInThisContext(readFileSync(`public/static/${script}.js`, 'utf8'))
  Object.assign(window.AppBaseConfig, {
    PRO_api: 'http://api.sim',
    PRO_ware_api: 'http://ware.sim',
    PRO_info_api: 'http://info.sim',
  })
  window.trv_app = world.phone.native
  installBridge(world.phone.native ? phone : undefined)

  /** Answers an endpoint's path or a native method in the test's own way; `usual` gives the simulator's. */
  function on(name: string, reply: Own) {
    const method = phone.methods[name]
    if (method) phone.methods[name] = (params) => reply(params, async () => method(params))
    else own.set(name, reply)
  }

  return {
    world,
    phone,
    on,
    /** Keeps back all answers to a path or a native method until the function that it returns is called. */
    hold: (name: string) => {
      let release = () => {}
      const released = new Promise<void>((resolve) => (release = resolve))
      on(name, (_params, usual) => released.then(usual))
      return release
    },
    /** Lets no request to a path through. */
    cut: (path: string) =>
      on(path, () => {
        throw new Error('Network Error')
      }),
    /** The native calls and requests up to now, in their order; only those of one name when it is given. */
    calls: (name?: string) => [...world.log.values()].filter((call) => !name || call.name === name),
  }
}
