import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import { defineConfig, normalizePath, type PluginOption } from 'vite'
import { compileEarly } from './scripts/build/compileEarly.ts'
import { fileLists } from './scripts/build/fileLists.ts'
import { pageTable } from './scripts/build/pageTable.ts'
import { testPages } from './scripts/build/testPages.ts'
import { vantSheet } from './scripts/build/vantSheet.ts'

// The simulated platform serves `npm start` and the journeys; a build never contains it.
const simulation: PluginOption = process.env.VITEST
  ? null
  : import('./sim/plugin.ts').then((sim) => sim.simulatedPlatform())

/** What nearly every page needs. A fixed list: a chunk formed by usage would grow with every page. */
const basics = [
  /vant\/es\/(cell|field|search|pull-refresh)\//,
  /\/(PageFrame|EmptyState|AnswerFrame|PullToReload|BottomSheet|QuestionDialog)\.vue/,
  /\/(usePage|useAnswer|useRows|useSending|question)\.ts/,
]

/** These stores are always needed together, so one chunk saves nine round trips. */
const siteStores = /src\/store\/(admin\/|muckplace|mucktype)/

/** One chunk, too, for the widgets that nearly every home uses. */
const homeParts = /\/(Home(Frame|Title|SiteCard|SiteList)|ProjectSearch|OverviewCard|FigureRow)\.vue/

export default defineConfig({
  base: './',
  plugins: [
    vue({ features: { optionsAPI: false } }),
    vantSheet(),
    pageTable(),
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
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'start', tags: ['$initial'] },
            { name: 'basics', test: (id) => basics.some((file) => file.test(normalizePath(id))) },
            { name: 'siteStores', test: (id) => siteStores.test(normalizePath(id)) },
            { name: 'homeParts', test: (id) => homeParts.test(normalizePath(id)) },
          ],
        },
      },
    },
  },
  preview: { host: '127.0.0.1' },
})
