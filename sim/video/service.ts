/*
 * Serves the player scripts and the video for the simulated page, and lets `world.phone.video`
 * decide whether they are to be had.
 */
import { readFile } from 'node:fs/promises'
import { bundle } from '../bundle.ts'
import { send } from '../http.ts'
import type { Exchange } from '../routes.ts'

/** Serves the simulator's stand-ins for a deployment's player kits. */
export async function sendKit({ response, world, path }: Exchange) {
  const [, kit] = /^(cloudCamera|vehicleVideo)\.js$/.exec(path) ?? []
  if (kit && world.phone.video !== 'no kits')
    send(response, await bundle(`video/${kit}.ts`), 'text/javascript')
  else send(response, '', 'text/plain', 404)
}

/** Every recording is the same clip: ten minutes of a drawn excavator under a running clock. */
export async function sendVideo({ request, response, world, path }: Exchange) {
  const isFine = world.phone.video !== 'failing'
  if (path === 'signal') return send(response, JSON.stringify(isFine))
  if (!isFine) return send(response, '', 'text/plain', 503)

  const clip = await readFile(new URL('clip.webm', import.meta.url))
  // Without a usable range, as in `bytes=-500`, nothing matches and the whole clip goes out with
  // status 200.
  const [range, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  const first = Number(from ?? 0)
  // The end of a range is inclusive, that of `subarray` is not: `bytes=0-99` takes 0 to 100, which
  // is 100 bytes. An open end runs to the last byte.
  const part = clip.subarray(first, to ? Number(to) + 1 : undefined)
  // Empty when the range starts at or beyond the end of the clip.
  if (!part.length) return send(response, '', 'text/plain', 416)
  response.writeHead(range ? 206 : 200, {
    'Content-Type': 'video/webm',
    'Content-Length': part.length,
    'Cache-Control': 'no-store',
    'Accept-Ranges': 'bytes',
    ...(range && { 'Content-Range': `bytes ${first}-${first + part.length - 1}/${clip.length}` }),
  })
  response.end(part)
}
