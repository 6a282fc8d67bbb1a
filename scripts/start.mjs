/*
 * Brings the packages up to date, then serves the app and prints the address of its simulated
 * phone.
 */
import { installPackages } from './packages.mjs'

installPackages()
/**
 * A static import would load Vite before the packages are installed.
 */
const { createServer } = await import('vite')

const { platform, env, stdout } = process
/**
 * On Linux, a terminal without a display opens no browser.
 */
const desktop = stdout.isTTY && (platform !== 'linux' || env.DISPLAY || env.WAYLAND_DISPLAY)
const server = await createServer({ server: { open: desktop ? '/sim/' : false } })
await server.listen()
console.log(`\n  The app on its simulated phone: ${new URL('/sim/', server.resolvedUrls.local[0])}`)
console.log('  Ctrl-C ends it.\n')

process.on('SIGINT', () => process.exit())
