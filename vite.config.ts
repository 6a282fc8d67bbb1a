import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import { defineConfig, normalizePath, type PluginOption } from 'vite'
import { fileLists } from './scripts/build/fileLists.ts'
import { pageTable } from './scripts/build/pageTable.ts'
import { vantSheet } from './scripts/build/vantSheet.ts'

// The simulated platform serves `npm start` and the journeys; a build never contains it.
const simulation: PluginOption = process.env.VITEST
  ? null
  : import('./sim/plugin.ts').then((sim) => sim.simulatedPlatform())

/** What nearly every page needs. A fixed list: one formed by use would grow with the pages. */
const basics = [
  /vant\/es\/(cell|field|search|pull-refresh)\//,
  /\/(PageFrame|EmptyState|AnswerFrame|PullToReload|BottomSheet|QuestionDialog)\.vue/,
  /\/(usePage|useAnswer|useSending|question)\.ts/,
]

export default defineConfig({
  base: './',
  plugins: [vue({ features: { optionsAPI: false } }), vantSheet(), pageTable(), fileLists(), simulation],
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
          selectorBlackList: [/^html$/, /^\.(car-marker|site-label|track-label)/],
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
          ],
        },
      },
    },
  },
  preview: { host: '127.0.0.1' },
})
