/*
 * Runs the simulated phone inside the page and keeps it in step with the world on the server. The
 * phone's changes and calls go out through send over a WebSocket, and incoming messages go to
 * phone.receive. The one state object is shared by the phone, the turn counter and the test
 * methods, so it is changed in place and never replaced. Messages sent without an open link wait
 * and leave in order when it opens.
 */
import { Role } from '@/utils/roles'
import type { Message, PhoneState } from '../world'
import { installFinger } from './finger'
import { callPage, installBridge } from './page'
import { createPhone } from './phone'
import { browserScreen } from './screen'
import { browserStorage } from './storage'
import { testMethods } from './testMethods'
import { numberCalls } from './turns'

/** The server prepends this declaration to the script. */
declare const simulation: { world: string; phone: PhoneState; firstTurn: number }

const { world, phone: state } = simulation
const nextTurn = numberCalls(simulation.firstTurn, () => state.network === 'off')
const waiting: string[] = []
const echoes: (() => void)[] = []
let link: WebSocket | undefined

function send(message: Message) {
  const text = JSON.stringify(message)
  if (link?.readyState === WebSocket.OPEN) link.send(text)
  else waiting.push(text)
}

function connect() {
  link = new WebSocket(`${location.origin.replace('http', 'ws')}/sim/link`)
  link.onopen = () => waiting.splice(0).forEach((text) => link?.send(text))
  link.onclose = () => {
    // No answer will come over a closed link, so this frees whoever waits in untilInStep.
    echoes.splice(0).forEach((done) => done())
    setTimeout(connect, 1000)
  }
  link.onmessage = ({ data }) => {
    const message: Message = JSON.parse(data)
    // Echoes carry no id: each answer settles the oldest waiting request.
    if (message.echo) echoes.shift()?.()
    else phone.receive(message)
  }
}

/** For the journeys: waits until the phone and its world are in sync. True if the phone was busy. */
async function untilInStep() {
  if (!navigator.onLine) return false
  // A copy, because finished calls leave the phone's set while this waits.
  const work = [...phone.working]
  await Promise.allSettled(work)
  const heard = new Promise<void>((done) => echoes.push(done))
  send({ echo: true })
  await heard
  return work.length > 0 || phone.working.size > 0
}
Object.assign(window, { untilInStep })

const post = async (path: string, data: object) => {
  // The turn is taken before the request leaves, so the numbers follow the order of sending.
  const headers = { turn: String(nextTurn()) }
  const reply = await fetch(path, { method: 'POST', headers, body: JSON.stringify(data) })
  // Fetch doesn't reject on an HTTP error status. Throwing makes the outbox keep its item and try
  // again.
  if (!reply.ok) throw new Error(reply.statusText)
  return reply.json()
}

const phone = createPhone({
  state,
  change(changed) {
    Object.assign(state, changed)
    send({ phone: changed })
  },
  storage: browserStorage(`phone ${world}`),
  server: (path, data) => post(`/sim/api${path}`, data),
  people: async () => (await fetch('/sim/control/people')).json(),
  screen: browserScreen,
  // Only the first report of a call takes a turn; the one with the reply doesn't use up another.
  report: (call) => send({ call: 'reply' in call ? call : { ...call, turn: nextTurn() } }),
  page: callPage,
})
connect()

// The app detects the native app by this user agent.
const userAgent = `${navigator.userAgent} Android QQJSSDK`
Object.defineProperty(navigator, 'userAgent', { get: () => userAgent })

// A user who signed in on an earlier day has chosen a role since.
if (state.role) {
  localStorage.setItem('selectedRole', String(state.role))
  localStorage.setItem('pageFromType', state.role === Role.driver ? 'carDriver' : '')
  send({ phone: { role: 0 } })
}

if (location.pathname.startsWith('/testpages/')) Object.assign(phone.methods, testMethods({ state }))

installBridge(phone)
installFinger()
