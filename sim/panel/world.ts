import { reactive } from 'vue'
import type { Call, Message, PhoneState } from '../world'

/** The world of this browser, as it is at the moment. */
export const world = reactive({
  phone: undefined as PhoneState | undefined,
  /** Oldest first. */
  calls: new Map<string, Call>(),
})

export const control = async (name: string, data: object = {}) =>
  (await fetch(`/sim/control/${name}`, { method: 'POST', body: JSON.stringify(data) })).json()

function take({ phone, call }: Message) {
  if (phone) world.phone = Object.assign(world.phone ?? {}, phone) as PhoneState
  if (call) world.calls.set(call.id, call)
}

/** Follows the world, also after its server was restarted. */
export async function follow() {
  const calls: Call[] = await control('log')
  world.calls = new Map(calls.map((call) => [call.id, call]))
  const link = new WebSocket(`${location.origin.replace('http', 'ws')}/sim/link?state`)
  link.onmessage = ({ data }) => take(JSON.parse(data))
  link.onclose = () => setTimeout(() => void follow(), 1000)
}
