import type { ServerUser } from '@/api/endpoints/user'
import type { OrderRequest } from '@/api/endpoints/admin'
import type { SiteInOrder } from '@/api/endpoints/project'
import { orderRequests } from './data/approvals.ts'
import { entries, orders, type ReleasedOrder } from './data/orders.ts'
import { people, type Person } from './data/people.ts'
import { sites, type Site } from './data/sites.ts'
import { trucks, type Truck } from './data/trucks.ts'

export type Gate = 'entry' | 'exit'

/** What the panel or a test sets for the phone and its surroundings. */
export interface PhoneState {
  /** Who is signed in on the phone. */
  user: ServerUser | null
  /** The role that the user has chosen on an earlier day; the next page load takes it over. */
  role: number
  /** False: the page runs in an ordinary browser. */
  native: boolean
  /** False: the map service can't be had, from the next page load on. */
  hasMap: boolean
  /** True: the deployment offers truck hailing, from the next page load on. */
  isOnlineCar: boolean
  /** 'failing': no stream and no recording comes through. 'no kits': from the next page load on. */
  video: 'fine' | 'failing' | 'no kits'
  /** 'empty': every server answers with null for its `data`. */
  network: 'fine' | 'slow' | 'empty' | 'failing' | 'off'
  /** Orders that the phone has taken and not yet got to the server. */
  unsentOrders: number
  /** The trucks in front of the camera, the next one first. */
  plates: string[]
  /** What the next scan of a QR code reads. */
  qrCode: string
  position: { latitude: number; longitude: number }
  /** Kilograms on the two weighbridges. */
  scales: Record<Gate, number>
  /** Milliseconds by which answers are late: by method, or as "getData KEY" by the start of a key. */
  late: Record<string, number | 'never'>
}

/** A call of the page to its phone or to a server. */
export interface Call {
  id: string
  /** A native method, or an endpoint's path. */
  name: string
  params: unknown
  /** Absent while there is no answer. */
  reply?: unknown
  /** Why a request never reached its server. */
  lost?: string
  /** Higher for a call that the page has made later. */
  turn?: number
}

/** What a world and the pages that show it tell each other. */
export interface Message {
  phone?: Partial<PhoneState>
  call?: Call
  /** A truck drives past a camera. */
  truck?: { gate: Gate; plate: string }
  /** Calls a function that the app has put on the window. */
  callback?: { name: string; args: unknown[] }
  /** Is sent back to its sender only, after all earlier messages. */
  echo?: true
}

export type Listener = (message: Message) => void

/** Everything outside the page: one for each browser, and for each test. */
export interface World {
  /** Part of its devices' addresses, like the port of its server. */
  id: string
  port: number
  phone: PhoneState
  people: Person[]
  sites: Site[]
  trucks: Truck[]
  /** Releases, newest first. */
  orders: ReleasedOrder[]
  /** Entries, newest first. */
  entries: SiteInOrder[]
  /** Asked of the site boss, newest first. */
  orderRequests: (OrderRequest & { after?: Record<string, unknown> })[]
  /** User → the site where he is at work. */
  onDuty: Map<number, number>
  /** Uploaded pictures by path, as data URLs. */
  pictures: Map<string, string>
  /** Oldest first. */
  log: Map<string, Call>
  listeners: Set<Listener>
}

/** Built lazily: most tests never read it, and by then the browser's time zone is known. */
function later<Rows>(make: () => Rows) {
  let rows: Rows | undefined
  return { get: () => (rows ??= make()), set: (changed: Rows) => void (rows = changed) }
}

export function createWorld(id = 'test', port = 0): World {
  const [allSites, allTrucks] = [sites({ id, port }), trucks()]
  // The first one has only just left.
  const [first, ...others] = allTrucks.map(({ plate }) => plate)
  const world: Omit<World, 'orders' | 'entries' | 'orderRequests'> = {
    id,
    port,
    phone: {
      user: null,
      role: 0,
      native: true,
      hasMap: true,
      isOnlineCar: false,
      video: 'fine',
      network: 'fine',
      unsentOrders: 0,
      plates: [...others, first],
      qrCode: '',
      position: { latitude: 22.5431, longitude: 114.0579 },
      scales: { entry: 0, exit: 0 },
      late: {},
    },
    people: people(),
    sites: allSites,
    trucks: allTrucks,
    onDuty: new Map(),
    pictures: new Map(),
    log: new Map(),
    listeners: new Set(),
  }
  const seeded = Object.defineProperties(world, {
    orders: later(() => orders(allSites, allTrucks)),
    entries: later(() => entries(allSites, allTrucks)),
    orderRequests: later(() => orderRequests(seeded.orders)),
  }) as World
  return seeded
}

/** Data of one area, made for each world at its first use: `const stationsOf = perWorld(() => [ … ])`. */
export function perWorld<Data>(make: (world: World) => Data) {
  const made = new WeakMap<World, Data>()
  return (world: World) => {
    if (!made.has(world)) made.set(world, make(world))
    return made.get(world)!
  }
}

/** Applies a message to the world, and passes it on to everybody but its sender. */
export function tell(world: World, message: Message, sender?: Listener) {
  Object.assign(world.phone, message.phone)
  if (message.call) record(world.log, message.call)
  for (const listener of world.listeners) if (listener !== sender) listener(message)
}

/** Logs a call, or adds the reply to one that is already logged. */
function record(log: World['log'], call: Call) {
  log.set(call.id, { ...log.get(call.id), ...call })
  const [oldest] = log.keys()
  if (log.size > 500) log.delete(oldest)
}

/** In the order in which the page made them; those of one name in the order in which they arrived. */
export function inTurn(calls: Call[]) {
  const waiting = calls.filter(({ turn }) => turn)
  const names = [...waiting].sort((a, b) => a.turn! - b.turn!).map(({ name }) => name)
  const take = (wanted?: string) =>
    waiting.splice(
      waiting.findIndex(({ name }) => name === wanted),
      1,
    )[0]
  return calls.map((call) => (call.turn ? take(names.shift()) : call))
}

/** What the native app knows of the signed-in user. */
export const accountOf = ({ password: _secret, ...account }: Person) => account

/** Signs somebody in on the phone, by role or by id; nobody without either. */
export function signIn(world: World, { role = 0, id = role }: { role?: number; id?: number }) {
  const person = world.people.find((one) => one.id === id)
  tell(world, { phone: { user: person ? accountOf(person) : null, role } })
}
