import type { IncomingMessage, ServerResponse } from 'node:http'
import { createWorld, type PhoneState, type World } from './world.ts'

const worlds = new Map<string, World>()

/** Kept on `globalThis`, so that the phones survive Vite's restart when a simulator file changes. */
const kept = globalThis as { phones?: Map<string, PhoneState> }
const phones = (kept.phones ??= new Map())

function worldNamed(id: string, port?: number) {
  let world = worlds.get(id)
  if (!world) {
    world = createWorld(id, port)
    Object.assign(world.phone, phones.get(id))
    phones.set(id, world.phone)
    worlds.set(id, world)
  }
  return world
}

/** The world of a browser; one that comes for the first time gets its own. */
export function worldOf({ headers, socket }: IncomingMessage, response?: ServerResponse) {
  const { sim, zone } = Object.fromEntries(new URLSearchParams(headers.cookie?.replace(/; */g, '&')))
  // The servers take the browser's time zone, because the app compares their clocks.
  if (zone && zone !== process.env.TZ) process.env.TZ = zone

  const id = /^[a-z0-9-]+$/.test(sim ?? '') ? sim : Math.random().toString(36).slice(2, 10)
  if (id !== sim) response?.setHeader('Set-Cookie', `sim=${id}; Path=/; Max-Age=31536000`)
  return worldNamed(id, socket.localPort)
}

export async function bodyOf(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk)
  return Buffer.concat(chunks).toString()
}

export function send(response: ServerResponse, body: string | Buffer, type = 'application/json', code = 200) {
  response.writeHead(code, { 'Content-Type': `${type}; charset=utf-8`, 'Cache-Control': 'no-store' })
  response.end(body)
}
