/*
 * Builds the phone that answers the page's native calls. An invoke copies the parameters, reports
 * the call, lets perform find and run the method, and then reports and passes on the reply, after
 * a delay if the state asks for one. The methods share the surroundings and one outbox with the
 * modules for pictures, orders and devices. Results that come later than the answer, such as a
 * login, reach the page through functions it has put on the window.
 */
import type { ServerUser } from '@/api/endpoints/user'
import { roleInfo } from '@/utils/roles'
import type { Call, Message } from '../world.ts'
import { diggerOrders } from './diggerOrders.ts'
import { linkedDevices } from './linkedDevices.ts'
import { no, ok, type NativeMethods, type Surroundings } from './methods.ts'
import { createOutbox } from './outbox.ts'
import { pictures } from './pictures.ts'
import { siteOrders } from './siteOrders.ts'
import { yardOrders } from './yardOrders.ts'

const nothing = () => {}
const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

const printer = { state: 1, name: 'MP-58' }

const about = {
  appVersion: '5.2.0',
  version: 210,
  device_id: 'simulated-phone',
  brand: 'Terravo',
  mobileVersion: 'T1',
  platform: 'Android',
  sysVersion: '13',
  network: 'WiFi',
}

/** In the user's words. */
const rolesOf = ({ roles }: ServerUser) =>
  [roles ?? []]
    .flat()
    .map((role) => roleInfo[Number(role)].name)
    .join('、') || '未选择工作'

const place = {
  province: '广东省',
  city: '深圳市',
  district: '福田区',
  area: '福田区',
  township: '莲花街道',
  street: '红荔路',
  number: '38号',
  address: '红荔路38号',
}

/** A phone with the native app, as far as the page can tell. */
export function createPhone(around: Surroundings) {
  const { state, storage, screen, change, page } = around
  // Shared by all modules, because the guard against sending twice at a time lives inside each
  // outbox. Two of them could send the same stored item twice.
  const outbox = createOutbox(around)
  const devices = linkedDevices(around)

  let isAsking = false
  async function login() {
    // Ignores further requests while the list of people is open.
    if (isAsking) return
    isAsking = true
    const people = await around.people()
    const options = people.map((one): [string, ServerUser] => [`${one.username} · ${rolesOf(one)}`, one])
    const user = await screen.choose('登录', options)
    isAsking = false
    if (!user) return
    // The user is set before the page hears of it, so that GetApplyTokenInfo already finds the
    // user when loginSuccess asks.
    change({ user })
    page('loginSuccess')
  }

  const methods: NativeMethods = {
    async saveData({ key, value }) {
      await storage.set(`key/${key}`, value)
    },
    async getData({ key }) {
      const value = await storage.get(`key/${key}`)
      // Only undefined counts as missing; a stored null or empty text is a find.
      return value === undefined ? no('没有数据') : ok({ value })
    },
    async removeData({ key }) {
      await storage.remove(`key/${key}`)
    },

    speak: nothing,
    recordingText({ index }) {
      // Speaks the first plate of the state, so putting another plate first changes what is heard.
      if (index === 1) page('voiceToText', { status: 0, data: `${state.plates[0]}。` })
    },

    Print: nothing,
    NewPrint: nothing,
    getBluetoothState: () => ok(printer),
    openBluetooth: () => ok(printer),

    GetLocation: () => ok(state.position),
    GetLocationInfo: () => ok({ ...place, ...state.position }),
    selectAddress: () => ok([{ ...place, ...state.position }]),
    isGranted: () => ok(1),

    GetApplyTokenInfo: () => (state.user ? ok(state.user) : no('未登录')),
    // Returns nothing, so the call is answered at once instead of waiting for the user's choice.
    needLogin: () => void login(),
    getVersion: () => ok(about),
    LoadingCompleted: () => void outbox.flush(),
    UMStatistics: nothing,
    showTabBar: nothing,
    chageStatusBarColor: nothing,
    isBack: nothing,
    BackToMember: nothing,
    gohome: () => screen.home(),
    finish: () => screen.home(),
    about: () => screen.show('关于'),
    device: () => screen.show('设备配置'),
    loginDevice: () => screen.show('登录设备'),
    openNewWebview: ({ url }) => screen.show('打开网页', url),
    openurl: ({ url }) => screen.show('打开应用', url),
    call: ({ mobile }) => screen.show('拨打电话', mobile),
    showShareMenu: ({ title, target_url }) => screen.show(`分享：${title}`, target_url),
    sendFileToWX: ({ title }) => screen.show('发送到微信', title),
    sendFile: ({ title }) => screen.show('保存文件', title),
    async GetStaffList() {
      const contact = await screen.choose('通讯录', [
        ['林小雨', { name: '林小雨', mobile: '+86 139 0000 1111' }],
        ['曾国强', { name: '曾国强', mobile: '13900002222' }],
      ])
      return contact ? ok([contact]) : no('已取消')
    },

    ...pictures(around, outbox),
    ...devices.methods,
    ...siteOrders(around, outbox),
    ...yardOrders(around, outbox),
    ...diggerOrders(around, outbox),
  }

  // The parameter type never lets methods with different parameters share one record. Methods
  // added to this object later, as the bridge does for test pages, work too, because perform looks
  // them up at each call.
  const all: Record<string, (params: never) => unknown> = {
    ...methods,
    loginout() {
      change({ user: null })
      page('logoutSuccess')
    },
  }

  let calls = 0

  const working = new Set<Promise<unknown>>()

  async function perform({ name, params }: Call) {
    // Makes even a plain method answer later, never within the page's own call.
    await pause(3)
    if (!all[name]) throw new Error(`The phone has no method ${name}`)
    // Methods that return nothing still answer with success and null data.
    return (await all[name](params as never)) ?? ok(null)
  }

  function delayOf({ name, params }: Call) {
    const { key } = params as { key?: string }
    // A delay can be set for a method or just for some of its keys: an entry "getData user" delays
    // getData with the key "user/7" but not with "token". The first entry that fits wins, and
    // calls without a key use the method's name.
    const start = Object.keys(state.late).find((one) => key && `${name} ${key}`.startsWith(one))
    return state.late[start ?? name]
  }

  return {
    methods: all,
    /** The calls in progress. */
    working,

    /** One call of the page. The answer takes a moment, as on a real phone. */
    async invoke(name: string, given: unknown, answer: (reply: unknown) => void = nothing) {
      // Passes a copy, as JSON would carry it: later changes by the page don't reach the phone,
      // and functions and undefined members drop out. Missing parameters become an empty object,
      // which delayOf can take apart.
      const params: unknown = JSON.parse(JSON.stringify(given ?? {}))
      const call: Call = { id: `phone ${Date.now()} ${++calls}`, name, params }
      // Reported before the work starts, so that in the browser the call's turn comes before those
      // of the requests it makes.
      around.report(call)
      const delay = delayOf(call)
      const work = perform(call)
      // The contact picker waits for the user, so it doesn't count as work in progress.
      if (name !== 'GetStaffList') working.add(work)
      // Leaves the set even when the method fails; the error then goes on, and the page gets no
      // answer.
      const reply = await work.finally(() => working.delete(work))
      // The method has run by now, so a delay holds back only the answer, not its effects. With
      // never, no reply is reported either.
      if (delay === 'never') return
      if (delay) await pause(delay)
      // The same id as in the first report, so the panel's map replaces the entry instead of
      // adding one.
      around.report({ ...call, reply })
      answer(reply)
    },

    /** Takes the world's messages: state changes, passing trucks, calls to the page. */
    receive({ phone, truck, callback }: Message) {
      // Changes the shared state in place, and first, so that a truck or callback in the same
      // message meets the new values. Without a phone part this does nothing.
      Object.assign(state, phone)
      if (truck) devices.reportTruck(truck)
      if (callback) page(callback.name, ...callback.args)
    },
  }
}

export type Phone = ReturnType<typeof createPhone>
