import { resolve } from 'node:path'
import { defineConfig } from 'vite'
import { simulatedPlatform } from '../../sim/plugin.ts'

/** The empty page, on the app's platform. */
export default defineConfig({
  root: 'scripts/bench',
  envDir: resolve('.'),
  publicDir: resolve('public'),
  plugins: [simulatedPlatform()],
})
