import { Role } from '@/utils/roles'
import type { Message, PhoneState } from '../world'
import { installFinger } from './finger'
import { callPage, installBridge } from './page'
import { createPhone } from './phone'
import { browserScreen } from './screen'
import { browserStorage } from './storage'
import { testMethods } from './testMethods'

/** The server writes it in front of this script. */
declare const simulation: { world: string; phone: PhoneState }

const { world, phone: state } = simulation
const waiting: string[] = []
let link: WebSocket | undefined

function send(message: Message) {
  const text = JSON.stringify(message)
  if (link?.readyState === WebSocket.OPEN) link.send(text)
  else waiting.push(text)
}

function connect() {
  link = new WebSocket(`${location.origin.replace('http', 'ws')}/sim/link`)
  link.onopen = () => waiting.splice(0).forEach((text) => link?.send(text))
  link.onclose = () => setTimeout(connect, 1000)
  link.onmessage = ({ data }) => phone.receive(JSON.parse(data))
}

const post = async (path: string, data: object) => {
  const reply = await fetch(path, { method: 'POST', body: JSON.stringify(data) })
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
  report: (call) => send({ call }),
  page: callPage,
})
connect()

// The app takes a browser with this name for its native app.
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
