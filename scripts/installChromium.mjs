/*
 * Installs Chromium through apt-get when the lookup throws, which needs root; elsewhere it prints
 * the lookup's message.
 */
import { execSync } from 'node:child_process'
import { findChromium, onPath } from './chromium.mjs'

try {
  findChromium()
} catch (missing) {
  if (process.getuid?.() === 0 && onPath('apt-get'))
    execSync('apt-get update && apt-get install -y chromium-headless-shell fonts-noto-cjk', {
      stdio: 'inherit',
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
  else {
    console.error(missing.message)
    // The failing exit code stops a command chained with &&.
    process.exitCode = 1
  }
}
