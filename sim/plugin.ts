import type { Plugin, PreviewServer, ViteDevServer } from 'vite'
import { serveBuiltFiles } from './builtFiles.ts'
import { forgetBundles } from './bundle.ts'
import { startDevices } from './devices.ts'
import { worldOf } from './http.ts'
import { attachLink } from './link.ts'
import { routesFor, type Exchange, type Route } from './routes.ts'

/** Phone, servers and devices around the app, while it runs on a developer's machine. A build never has them. */
export function simulatedPlatform(): Plugin {
  const running = new AbortController()
  const stop = () => running.abort()

  function start(server: ViteDevServer | PreviewServer) {
    keepConnections(server)
    mount(server)
    attachLink(server)
    startDevices(running.signal)
  }

  return {
    name: 'simulated-platform',
    apply: (_config, { command }) => command === 'serve',
    configureServer(server) {
      start(server)
      server.watcher.on('change', (file) => file.includes('/sim/') && forgetBundles())
    },
    configurePreviewServer(server) {
      serveBuiltFiles(server)
      start(server)
    },
    closeServer: stop,
    closePreviewServer: stop,
  }
}

/** By default an idle connection is closed after five seconds, maybe just when it is used again. */
function keepConnections({ httpServer }: ViteDevServer | PreviewServer) {
  if (httpServer && 'keepAliveTimeout' in httpServer) httpServer.keepAliveTimeout = 0
}

function mount({ config, middlewares }: ViteDevServer | PreviewServer) {
  const routes = routesFor(config)
  middlewares.use((request, response, next) => {
    const { pathname, searchParams: query } = new URL(request.url ?? '/', 'http://localhost')
    const route = Object.keys(routes).find((start) => pathname.startsWith(start))
    if (!route) return next()
    const path = decodeURIComponent(pathname.slice(route.length))
    void handle(routes[route], { request, response, world: worldOf(request, response), path, query }, next)
  })
}

async function handle(route: Route, exchange: Exchange, next: (error: unknown) => void) {
  try {
    await route(exchange)
  } catch (error) {
    // No error if the browser has already closed the connection.
    if (!exchange.request.socket.destroyed) next(error)
  }
}
