/*
 * Answers requests for a build's scripts and sheets from memory, each compressed once, and hands
 * everything else on to the next middleware.
 */
import { existsSync, readFileSync } from 'node:fs'
import { extname, resolve } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { PreviewServer } from 'vite'

const types: Record<string, string | undefined> = { '.js': 'text/javascript', '.css': 'text/css' }

/** Serves a build's scripts and sheets as a deployment does. Vite would read and compress them for each request. */
export function serveBuiltFiles({ config, middlewares }: PreviewServer) {
  const folder = resolve(config.root, config.build.outDir, 'assets')
  const compressed = new Map<string, Buffer>()

  middlewares.use(({ url = '', headers }, response, next) => {
    // One plain name must follow the folder, so a further slash or a query string leaves `name`
    // empty and the request goes on.
    const [, name = ''] = /^\/assets\/([\w.-]+)$/.exec(url) ?? []
    const type = types[extname(name)]
    if (!type || !headers['accept-encoding']?.includes('gzip')) return next()
    // Filled at the first request and not renewed, so a file rebuilt later needs a new server.
    if (!compressed.has(name)) {
      const file = resolve(folder, name)
      if (!existsSync(file)) return next()
      compressed.set(name, gzipSync(readFileSync(file)))
    }
    const body = compressed.get(name)!
    response.writeHead(200, {
      'Content-Type': type,
      'Content-Encoding': 'gzip',
      'Content-Length': body.length,
      'Cache-Control': 'max-age=31536000, immutable',
    })
    response.end(body)
  })
}
