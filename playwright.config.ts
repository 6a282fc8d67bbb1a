import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

/** The zone where that hour has begun. In these names, east of Greenwich is a minus. */
function zoneAt(hour: number) {
  const hoursWest = ((new Date().getUTCHours() - hour + 36) % 24) - 12
  return `Etc/GMT${hoursWest < 0 ? '' : '+'}${hoursWest}`
}

// Shifts and today's simulated data follow the clock, so every run is given the same time of day.
process.env.JOURNEY_ZONE ??= zoneAt(Number(process.env.JOURNEY_HOUR ?? 14))
// The tests use the browser's time zone, so that both agree on what today is.
process.env.TZ = process.env.JOURNEY_ZONE

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // More workers slow each other down.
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
    // See tests/keptBrowser.ts.
    launchOptions: { executablePath: findChromium(), args: ['--renderer-process-limit=1'] },
    screenshot: 'only-on-failure',
  },
  webServer: {
    // Takes the next free port, so that parallel runs don't collide.
    command: 'vite preview --bypass-lock',
    wait: { stdout: /127\.0\.0\.1:(?<preview_port>\d+)/ },
    gracefulShutdown: { signal: 'SIGTERM', timeout: 5000 },
  },
})
