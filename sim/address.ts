import type { Gate } from './world.ts'

interface Home {
  id: string
  port: number
}

/** The address names the device, its world and that world's server port, so that none get mixed up. */
export const deviceAddress = ({ id, port }: Home, gate: Gate, kind: 'camera' | 'scale' | 'bytescale') =>
  `${gate}-${kind}.${id}.${port}.localhost`

export function homeOf(address = '') {
  const [, gate, kind, id, port] = /^(entry|exit)-(\w+)\.([^.]+)\.(\d+)\.localhost/.exec(address) ?? []
  return gate ? { gate: gate as Gate, kind, id, port } : undefined
}
