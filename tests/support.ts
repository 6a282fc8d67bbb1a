import { expect, type BrowserContext } from '@playwright/test'
import type { Call, Gate, PhoneState } from '../sim/world'
import { test as base } from './keptBrowser'
import { keepPace, type Pace } from './pace'

export { expect }

/** What surrounds the page of one test: its phone, its servers and the devices of its sites. */
export class Surroundings {
  private paces: Pace[] = []

  constructor(private context: BrowserContext) {
    context.on('page', (page) => this.paces.push(keepPace(page)))
  }

  private until = (state: keyof Pace) => Promise.all(this.paces.map((pace) => pace[state]()))

  private async control(name: string, data: object = {}) {
    const response = await this.context.request.post(`/sim/control/${name}`, { data })
    if (!response.ok()) throw new Error(`The simulator has no control "${name}"`)
    return response.json()
  }

  /** Waits for pending requests before the change, and for the phone to know of it afterwards. */
  private async tell(name: string, data: object) {
    await this.until('atRest')
    await this.control(name, data)
    await this.until('hearPhone')
  }

  /** Signs somebody in on the phone before the page opens: the person of that role or id, who has chosen the role. */
  signIn = (role: number, id?: number) => this.tell('signIn', { role, id })

  /** Call this before the person is signed in. */
  giveRoles = (id: number, roles: number[]) => this.control('roles', { id, roles })

  /** Any part of the phone's state: `set({ network: 'off' })`. */
  set = (phone: Partial<PhoneState>) => this.tell('phone', phone)

  /** A truck drives past a camera of the site. */
  passTruck = (gate: Gate, plate: string) => this.tell('truck', { gate, plate })

  /** Calls a function that the app has put on the window, as the native app does. */
  callPage = (name: string, ...args: unknown[]) => this.tell('callback', { name, args })

  /** Native calls and requests, also those just under way, in their order: all, or those of the given names. */
  async calls(...names: string[]): Promise<Call[]> {
    await this.until('answered')
    const calls: Call[] = await this.control('log')
    return calls.filter(({ name, lost }) => !lost && (!names.length || names.includes(name)))
  }

  /** What was sent with each call of that name so far. */
  sent = async <Params = Record<string, string>>(name: string) =>
    (await this.calls(name)).map(({ params }) => params as Params)

  lastSent = async (name: string) => (await this.sent(name)).pop()

  /** The calls of that name, once there is one and all have their replies. */
  async answered(name: string) {
    const areAnswered = (calls: Call[]) => calls.length > 0 && calls.every((call) => 'reply' in call)
    await expect.poll(() => this.calls(name).then(areAnswered), `${name} is answered`).toBe(true)
    return this.calls(name)
  }

  /** Requests to endpoints that the simulator doesn't have. */
  lacking = (): Promise<Call[]> => this.control('lacking')
}

export async function enterNewWorld(context: BrowserContext, url?: string) {
  await context.addCookies([{ name: 'sim', value: Math.random().toString(36).slice(2), url }])
  return new Surroundings(context)
}

export const test = base.extend<{ sim: Surroundings }>({
  // Runs for every test, even one that doesn't use `sim`: each page needs a world of its own.
  sim: [async ({ context, baseURL }, use) => use(await enterNewWorld(context, baseURL)), { auto: true }],
})
