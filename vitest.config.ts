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
      // Generous, so that a busy machine doesn't cause failures.
      testTimeout: 20000,
      restoreMocks: true,
      unstubGlobals: true,
    },
  }),
)
