import type { Gate } from './world.ts'

interface Home {
  id: string
  port: number
}

/** Tells the device, its world and the port of the world's server: none are ever mixed up. */
export const deviceAddress = ({ id, port }: Home, gate: Gate, kind: 'camera' | 'scale' | 'bytescale') =>
  `${gate}-${kind}.${id}.${port}.localhost`

export function homeOf(address = '') {
  const [, gate, kind, id, port] = /^(entry|exit)-(\w+)\.([^.]+)\.(\d+)\.localhost/.exec(address) ?? []
  return gate ? { gate: gate as Gate, kind, id, port } : undefined
}
