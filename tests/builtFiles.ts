import { readdirSync, readFileSync } from 'node:fs'

/** The script of the build that holds a text of the app. */
export function scriptWith(text: string) {
  const name = readdirSync('dist/assets').find(
    (file) => /^pages.*js$/.test(file) && readFileSync(`dist/assets/${file}`, 'utf8').includes(text),
  )
  if (!name) throw new Error(`No script holds ${text}`)
  return new RegExp(name)
}

/** Whether a file is needed by other pages only, not by a home. */
export function isForLater({ pathname }: URL) {
  const [, homes] = /const homes = (.+)/.exec(readFileSync('dist/index.html', 'utf8'))!
  return /pages\d+-.*\.js$/.test(pathname) && !homes.includes(pathname.slice(1))
}
