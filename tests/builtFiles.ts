import { readdirSync, readFileSync } from 'node:fs'

/** The script of the build that alone holds a text of the app. */
export function scriptWith(text: string) {
  const names = readdirSync('dist/assets').filter(
    (file) => /^pages.*js$/.test(file) && readFileSync(`dist/assets/${file}`, 'utf8').includes(text),
  )
  if (names.length !== 1) throw new Error(`${names.length} scripts hold ${text}`)
  return new RegExp(names[0])
}

/** Whether a file is needed by other pages only, not by a home. */
export function isForLater({ pathname }: URL) {
  const [, homes] = /const homes = (.+)/.exec(readFileSync('dist/index.html', 'utf8'))!
  return /pages\d+-.*\.js$/.test(pathname) && !homes.includes(pathname.slice(1))
}
