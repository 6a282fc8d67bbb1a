import { defineConfig, mergeConfig } from 'vitest/config'
import vite from './vite.config.ts'

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      include: ['{src,sim}/**/*.test.ts'],
      environment: 'happy-dom',
      setupFiles: ['./src/testSetup.ts'],
      restoreMocks: true,
      unstubGlobals: true,
    },
  }),
)
