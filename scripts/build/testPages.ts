import { readdirSync } from 'node:fs'
import { build, type Plugin } from 'vite'
import { pathOf } from './pages.ts'

const folder = pathOf('src/testpages')

/** The pages that try the native bridge, at /testpages/. A build of their own, so that they share no file with the app. */
export const testPages = (): Plugin => ({
  name: 'test-pages',
  resolveId: { filter: { id: /^\/testpages\// }, handler: (id) => pathOf(`src${id}`) },
  configureServer({ middlewares }) {
    middlewares.use((request, _response, next) => {
      request.url = request.url?.replace(/^\/testpages\/(?=\w+\.(html|ts|css))/, '/src/testpages/')
      next()
    })
  },
  async writeBundle({ dir }) {
    const { envDir, mode, resolve, build: options } = this.environment.config
    const input = readdirSync(folder).flatMap((name) =>
      name.endsWith('.html') ? [pathOf(folder, name)] : [],
    )
    await build({
      configFile: false,
      root: folder,
      base: './',
      envDir,
      mode,
      logLevel: 'warn',
      resolve: { alias: resolve.alias },
      build: {
        target: options.target,
        outDir: pathOf(dir!, 'testpages'),
        emptyOutDir: true,
        rolldownOptions: { input },
      },
    })
  },
})
