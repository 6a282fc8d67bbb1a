import type { PreviewServer, ViteDevServer } from 'vite'
import { WebSocketServer, type RawData } from 'ws'
import { worldOf } from './http.ts'
import { tell, type Listener, type Message } from './world.ts'

export const readMessage = (data: RawData): Message => JSON.parse((data as Buffer).toString())

/**
 * The socket at `/sim/link` over which a world, its phone, its devices and its panel talk. With `?state` its
 * first message is the phone's state.
 */
export function attachLink({ httpServer }: ViteDevServer | PreviewServer) {
  const sockets = new WebSocketServer({ noServer: true })
  httpServer?.on('upgrade', (request, socket, head) => {
    if (!request.url?.startsWith('/sim/link')) return
    sockets.handleUpgrade(request, socket, head, (client) => {
      const world = worldOf(request)
      const listener: Listener = (message) => client.send(JSON.stringify(message))
      world.listeners.add(listener)
      if (request.url?.endsWith('?state')) listener({ phone: world.phone })
      client.on('message', (text) => {
        const message = readMessage(text)
        if (message.echo) listener(message)
        else tell(world, message, listener)
      })
      client.on('close', () => world.listeners.delete(listener))
    })
  })
}
