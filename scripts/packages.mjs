import { execSync } from 'node:child_process'
import { readFileSync } from 'node:fs'

const packagesIn = (lockFile) => JSON.parse(readFileSync(lockFile, 'utf8')).packages

function upToDate() {
  try {
    const installed = packagesIn('node_modules/.package-lock.json')
    // Packages for other systems are optional, and missing here.
    return Object.entries(packagesIn('package-lock.json')).every(
      ([path, { version, optional }]) =>
        !path || (installed[path] ? installed[path].version === version : optional),
    )
  } catch {
    return false
  }
}

/** Installs the packages when some are missing or older than the lock file says. */
export function installPackages() {
  if (!upToDate())
    execSync('npm ci --include=dev --no-audit --no-fund --loglevel=error', { stdio: 'inherit' })
}
