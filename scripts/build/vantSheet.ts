import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import type { Plugin } from 'vite'

const vant = resolve('node_modules/vant/lib')
const read = (...path: string[]) => readFileSync(resolve(vant, ...path), 'utf8').trim()

/** The folders of the components that a source imports: `showImagePreview` is in image-preview. */
function componentsIn(source: string) {
  const imports = source.match(/import \{[^}]*\} from 'vant'/g) ?? []
  const names = imports.join().replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)
  return readdirSync(vant).filter(
    (folder) => new RegExp(`-${folder}(?![\\w-])`).test(names) && existsSync(`${vant}/${folder}/style`),
  )
}

/** A component's own sheet, and those of its parts. */
const sheetsOf = (component: string) =>
  [...read(component, 'style/index.js').matchAll(/"(.+\.css)"/g)].map(([, file]) =>
    read(component, 'style', file),
  )

/** What a source needs of Vant's whole sheet, in the order that it has there. */
export function sheetFor(source: string) {
  const whole = read('index.css')
  const sheets = new Set(componentsIn(source).flatMap(sheetsOf))
  return [...sheets].sort((a, b) => whole.indexOf(a) - whole.indexOf(b)).join('\n')
}

const appSource = () =>
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((name) => /(?<!\.test)\.(ts|vue)$/.test(name))
    .map((name) => readFileSync(`src/${name}`, 'utf8'))
    .join('\n')

/** In a build, Vant's sheet holds only the components that the app imports, and its icon font is a file. */
export const vantSheet = (): Plugin => ({
  name: 'vant-sheet',
  apply: 'build',
  load: {
    filter: { id: /vant\/lib\/index\.css$/ },
    handler() {
      return sheetFor(appSource()).replace(/src:url\(data:font\/woff2[^,]*,([^)]+)\)[^;}]*/, (_all, font) => {
        const source = Buffer.from(font, 'base64')
        const file = this.emitFile({ type: 'asset', name: 'vant-icon.woff2', source })
        return `src:url(__VITE_ASSET__${file}__) format("woff2")`
      })
    },
  },
})
