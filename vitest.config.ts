import { defineConfig, mergeConfig } from 'vitest/config'
import vite from './vite.config.ts'

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      include: ['{src,sim}/**/*.test.ts'],
      environment: 'happy-dom',
      pool: 'threads',
      setupFiles: ['./src/testSetup.ts'],
      // A busy machine takes its time.
      testTimeout: 20000,
      restoreMocks: true,
      unstubGlobals: true,
    },
  }),
)
