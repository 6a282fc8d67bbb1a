import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import { defineConfig, type PluginOption } from 'vite'
import { fileOfModule } from './scripts/build/chunks.ts'
import { compileEarly } from './scripts/build/compileEarly.ts'
import { fileLists } from './scripts/build/fileLists.ts'
import { testPages } from './scripts/build/testPages.ts'
import { vantImports, vantSheet } from './scripts/build/vant.ts'

// The simulated platform serves `npm start` and the journeys; a build never contains it.
const simulation: PluginOption = process.env.VITEST
  ? null
  : import('./sim/plugin.ts').then((sim) => sim.simulatedPlatform())

export default defineConfig({
  base: './',
  plugins: [
    vue({ features: { optionsAPI: false } }),
    vantSheet(),
    vantImports(),
    fileLists(),
    compileEarly(),
    testPages(),
    simulation,
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: {
    postcss: {
      // Styles are written for a page 375 px wide; the root font size is a tenth of the page width.
      plugins: [
        pxtorem({
          rootValue: 37.5,
          propList: ['*'],
          minPixelValue: 2,
          // A map places its markers in real pixels.
          selectorBlackList: [/^html$/, /^\.(car-marker|route-marker|site-label|track-label)/],
        }),
      ],
    },
  },
  build: {
    target: ['chrome87', 'safari14'],
    // Only the libraries for charts and for uploads are over 500 kB, and they load on demand.
    chunkSizeWarningLimit: 700,
    // Instead of the polyfill, older iPhones get a kind of preload that they know.
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: {
        entryFileNames: 'assets/start-[hash].js',
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: [{ name: fileOfModule(), debugName: 'fileOfModule' }],
        },
      },
    },
  },
  preview: { host: '127.0.0.1' },
})
