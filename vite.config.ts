import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import pxtorem from 'postcss-pxtorem'
import { defineConfig, type PluginOption } from 'vite'

// The simulated platform serves `npm start` and the journeys; a build never contains it.
const simulation: PluginOption = process.env.VITEST
  ? null
  : import('./sim/plugin.ts').then((sim) => sim.simulatedPlatform())

export default defineConfig({
  base: './',
  plugins: [vue(), simulation],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: {
    postcss: {
      // Styles are written for a page 375 px wide; the root font size is a tenth of the page width.
      plugins: [
        pxtorem({ rootValue: 37.5, propList: ['*'], minPixelValue: 2, selectorBlackList: [/^html$/] }),
      ],
    },
  },
  build: {
    target: ['chrome87', 'safari14'],
    rolldownOptions: {
      output: {
        codeSplitting: {
          // What many pages share comes in two files instead of dozens of small ones.
          groups: [
            { name: 'widgets', test: /node_modules[\\/]@?vant/, minShareCount: 6 },
            {
              name: 'shared',
              test: /[\\/]src[\\/](components|composables|store|api|print|utils)[\\/]/,
              minShareCount: 6,
            },
          ],
        },
      },
    },
  },
  preview: { host: '127.0.0.1' },
})
