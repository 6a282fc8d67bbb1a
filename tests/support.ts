import { test as base, type APIRequestContext } from '@playwright/test'
import type { Call, Gate, PhoneState } from '../sim/world'

export { expect } from '@playwright/test'

/** What surrounds the page of one test: its phone, its servers and the devices of its sites. */
export class Surroundings {
  constructor(private http: APIRequestContext) {}

  private async control(name: string, data: object = {}) {
    const response = await this.http.post(`/sim/control/${name}`, { data })
    if (!response.ok()) throw new Error(`The simulator has no control "${name}"`)
    return response.json()
  }

  /** Signs somebody in on the phone before the page opens: the person of that role or id, who has chosen the role. */
  signIn = (role: number, id?: number) => this.control('signIn', { role, id })

  /** Any part of the phone's state: `set({ network: 'off' })`. */
  set = (phone: Partial<PhoneState>) => this.control('phone', phone)

  /** A truck drives past a camera of the site. */
  passTruck = (gate: Gate, plate: string) => this.control('truck', { gate, plate })

  /** Calls a function that the app has put on the window, as the native app does. */
  callPage = (name: string, ...args: unknown[]) => this.control('callback', { name, args })

  /** Native calls and requests that have arrived, in their order: all, or those of the given names. */
  async calls(...names: string[]): Promise<Call[]> {
    const calls: Call[] = await this.control('log')
    return calls.filter(({ name, lost }) => !lost && (!names.length || names.includes(name)))
  }

  /** Requests to endpoints that the simulator doesn't have. */
  lacking = (): Promise<Call[]> => this.control('lacking')
}

export const test = base.extend<{ sim: Surroundings }>({
  // Also for tests that don't ask for it: each page belongs to a world of its own.
  sim: [
    async ({ context, baseURL }, use) => {
      const value = Math.random().toString(36).slice(2)
      await context.addCookies([{ name: 'sim', value, url: baseURL }])
      await use(new Surroundings(context.request))
    },
    { auto: true },
  ],
})
