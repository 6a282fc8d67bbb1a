/*
 * Runs a request against the endpoint registered for its path and returns the body to send. The
 * call is told to the world twice under one id, first without and then with its reply. Importing
 * the endpoints' index is needed for its effect, since `servers` starts out empty.
 */
import type { ApiReply } from '@/api/request'
import '../endpoints/index.ts'
import { tell, type Call, type World } from '../world.ts'
import { Reply, refuse } from './reply.ts'
import { servers } from './serve.ts'

export interface ServerRequest {
  server: string
  method: string
  path: string
  data: object
  /** The request's Authorization header. */
  authorization?: string
  turn?: number
}

let requests = 0

async function reply(world: World, { server, method, path, data, authorization }: ServerRequest) {
  const user = world.people.find((person) => authorization === `bearer ${person.token}`)
  if (authorization && !user) return refuse('登录已过期', 401)
  const endpoint = servers[server].get(path.trim())
  return endpoint ? endpoint(world, data, user) : refuse(`${method} ${path} is not simulated yet`, 404)
}

/** The body of a server's answer. */
export async function answer(world: World, request: ServerRequest) {
  const call: Call = {
    id: `server ${++requests}`,
    name: request.path,
    params: request.data,
    turn: request.turn,
  }
  tell(world, { call })
  const result = await reply(world, request).catch((error) => {
    if (error instanceof Reply) return error
    throw error
  })
  const { body } = result instanceof Reply ? result : new Reply({ data: result ?? null })
  // An array goes out bare; other bodies get defaults, so `{ data: 5 }` gains status 0 and an
  // empty errmsg.
  const sent: Required<ApiReply> = JSON.parse(
    JSON.stringify(Array.isArray(body) ? body : { status: 0, errmsg: '', data: null, ...body }),
  )
  // Done after the endpoint has run: its changes stay, and the log shows the emptied reply.
  if (world.phone.network === 'empty') sent.data = null
  tell(world, { call: { ...call, reply: sent } })
  return sent
}
