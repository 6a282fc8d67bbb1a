import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import { defineConfig, normalizePath, type PluginOption } from 'vite'
import { fileLists } from './scripts/build/fileLists.ts'
import { pageTable } from './scripts/build/pageTable.ts'
import { testPages } from './scripts/build/testPages.ts'
import { vantSheet } from './scripts/build/vantSheet.ts'

// The simulated platform serves `npm start` and the journeys; a build never contains it.
const simulation: PluginOption = process.env.VITEST
  ? null
  : import('./sim/plugin.ts').then((sim) => sim.simulatedPlatform())

/** What nearly every page needs. A fixed list: one formed by use would grow with the pages. */
const basics = [
  /vant\/es\/(cell|field|search|pull-refresh)\//,
  /\/(PageFrame|EmptyState|AnswerFrame|PullToReload|BottomSheet|QuestionDialog)\.vue/,
  /\/(usePage|useAnswer|useRows|useSending|question)\.ts/,
]

/** The site administrator's home needs them all: as one file they cost one round trip, not ten. */
const siteStores = /src\/store\/(admin\/|muckplace|mucktype)/

/** The same for what nearly every home is made of. */
const homeParts = /\/(Home(Frame|Title|SiteCard|SiteList)|ProjectSearch|OverviewCard|FigureRow)\.vue/

export default defineConfig({
  base: './',
  plugins: [
    vue({ features: { optionsAPI: false } }),
    vantSheet(),
    pageTable(),
    fileLists(),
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
