import type { IncomingMessage } from 'node:http'
import { WebSocket, WebSocketServer } from 'ws'
import { homeOf } from './address.ts'
import { readMessage } from './link.ts'
import { photo } from './photo.ts'
import type { Gate, Message } from './world.ts'

type Device = (socket: WebSocket, home: { gate: Gate; kind: string }, world: WebSocket) => void

const hear = (world: WebSocket, listener: (message: Message) => void) =>
  world.on('message', (text) => listener(readMessage(text)))

/** A plate camera reports each truck that drives by. */
const camera: Device = (socket, { gate }, world) =>
  hear(world, ({ truck }) => {
    if (truck?.gate !== gate) return
    const plate_info = { license: truck.plate, color: '黄色' }
    socket.send(JSON.stringify({ reco_result: { plate_info, color: 1, full_image: photo(truck.plate) } }))
  })

/** A weighbridge tells its weight all the time: "+", six digits of kilograms, and a tenth. */
const weighbridge: Device = (socket, { gate, kind }, world) => {
  let kilograms = 0
  hear(world, ({ phone }) => (kilograms = phone?.scales?.[gate] ?? kilograms))
  const tell = () =>
    socket.send(`+${String(Math.round(kilograms * 10)).padStart(7, '0')}`, { binary: kind === 'bytescale' })
  const timer = setInterval(tell, 500)
  socket.on('close', () => clearInterval(timer))
}

function connect(device: Device, socket: WebSocket, { headers }: IncomingMessage) {
  const home = homeOf(headers.host)
  if (!home) return socket.close()
  const world = new WebSocket(`ws://localhost:${home.port}/sim/link?state`, {
    headers: { cookie: `sim=${home.id}` },
  })
  device(socket, home, world)
  socket.on('close', () => world.close())
  world.on('close', () => socket.close())
  world.on('error', () => socket.close())
}

/** If another simulator holds the port, keeps retrying in case that one ends. */
function listen(port: number, device: Device, ended: AbortSignal) {
  if (ended.aborted) return
  const server = new WebSocketServer({ host: '127.0.0.1', port })
  server.on('connection', (socket, request) => connect(device, socket, request))
  server.on('error', () => setTimeout(listen, 2000, port, device, ended).unref())
  server.on('listening', () =>
    ended.addEventListener('abort', () => {
      for (const client of server.clients) client.terminate()
      server.close()
    }),
  )
}

/**
 * The plate cameras and weighbridges in the networks of the sites. Simulators that run side by side share
 * the ports: whichever has them serves the devices of all.
 */
export function startDevices(ended: AbortSignal) {
  listen(9800, camera, ended)
  listen(6432, weighbridge, ended)
}
