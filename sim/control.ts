import type { ApiReply } from '@/api/request'
import type { ReleasedOrder } from './data/orders.ts'
import type { Site } from './data/sites.ts'
import { soilTicketsToTry } from './endpoints/place/gate.ts'
import { accountOf, inTurn, signIn, tell, type Gate, type PhoneState, type World } from './world.ts'

type Control = { answer(world: World, data: object): unknown }['answer']

const inBrief = ({ id, title, lat, lng, projectConfig }: Site) => ({
  id,
  title,
  position: { latitude: Number(lat), longitude: Number(lng) },
  // With `isSocket` the native app links the cameras itself.
  hasCamera:
    Number(projectConfig.in_out?.isSocket) === 1 ||
    !!projectConfig.equipConfig?.some(({ mode }) => mode.endsWith('Camera')),
})

export type SiteInBrief = ReturnType<typeof inBrief>

const ticketOf = ({ order_sn, car_plate_number, project_title }: ReleasedOrder) => ({
  plate: car_plate_number,
  site: project_title,
  qrCode: `/g?o=${order_sn}&t=1`,
})

export type Ticket = ReturnType<typeof ticketOf>

export type SoilTicketToTry = ReturnType<typeof soilTicketsToTry>[number]

/** What the panel and the journeys can do to a world: `POST /sim/control/NAME`. */
export const controls: Record<string, Control> = {
  /** `{ role }` or `{ id }`; nobody without either. */
  signIn: (world, who: { role?: number; id?: number }) => signIn(world, who),
  /** Somebody takes on other roles: `{ id, roles }`. */
  roles(world, { id, roles }: { id: number; roles: number[] }) {
    world.people.find((one) => one.id === id)!.roles = roles
  },
  /** Any part of the phone's state, such as `{ network: 'off' }`. */
  phone: (world, phone: Partial<PhoneState>) => tell(world, { phone }),
  /** A truck drives past a camera of the site: `{ gate: 'exit', plate }`. */
  truck: (world, truck: { gate: Gate; plate: string }) => tell(world, { truck }),
  /** What the native app tells the page: `{ name: 'notify', args: [{ … }] }`. */
  callback: (world, callback: { name: string; args: unknown[] }) => tell(world, { callback }),

  people: (world) => world.people.map(accountOf),
  sites: (world) => world.sites.map(inBrief),
  /** The trucks that have left a site last. */
  released: (world) => world.orders.slice(0, 12).map(ticketOf),
  soilTickets: soilTicketsToTry,
  state: (world) => world.phone,
  log: (world) => inTurn([...world.log.values()]),
  /** The requests to endpoints that the simulator doesn't have. */
  lacking: (world) => [...world.log.values()].filter(({ reply }) => (reply as ApiReply)?.status === 404),
}
