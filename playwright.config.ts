import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

// A journey's today is the browser's today.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // More of them get in each other's way.
  workers: 6,
  // Only a failure waits this long; a busy machine must not look like one.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: {
    baseURL: `http://127.0.0.1:${process.env.PREVIEW_PORT}`,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: process.env.TZ,
    launchOptions: { executablePath: findChromium() },
    screenshot: 'only-on-failure',
  },
  webServer: {
    // Takes the next free port, so that several runs don't meet.
    command: 'vite preview --bypass-lock',
    wait: { stdout: /127\.0\.0\.1:(?<preview_port>\d+)/ },
    gracefulShutdown: { signal: 'SIGTERM', timeout: 5000 },
  },
})
