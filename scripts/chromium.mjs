/*
 * Finds a Chromium executable by trying each known name in the folders of PATH, and throws when
 * there is none.
 */
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']

export const onPath = (name) =>
  process.env.PATH.split(delimiter)
    .map((folder) => join(folder, name))
    .find(existsSync)

/** The full path of the browser for journeys and measurements. */
export function findChromium() {
  // CHROMIUM wins without a check that its file exists; otherwise the order of names decides.
  const found = process.env.CHROMIUM || names.map(onPath).find(Boolean)
  if (found) return found
  throw new Error(
    'Chromium is missing. Install it (apt-get install chromium-headless-shell) or set CHROMIUM to its full path.',
  )
}
