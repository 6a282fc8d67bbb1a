import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import type { Plugin } from 'vite'

const vant = resolve('node_modules/vant')
const read = (...path: string[]) => readFileSync(resolve(vant, ...path), 'utf8').trim()

/** By exported name, the folder of its component: `showImagePreview` is in image-preview. */
const folders = new Map(
  readdirSync(`${vant}/es`)
    .filter((folder) => existsSync(`${vant}/es/${folder}/index.mjs`))
    .flatMap((folder) => {
      const [, names = ''] = /export \{([^}]+)\};?$/.exec(read('es', folder, 'index.mjs')) ?? []
      return names.split(',').map((name) => [name.trim(), folder])
    }),
)

const importLine = /import \{([^}]*)\} from ['"]vant['"]/g

/** Such as "Stepper as Counter". */
const importsIn = (names: string) => names.split(',').flatMap((name) => name.trim() || [])
const folderOf = (imported: string) => folders.get(imported.split(' ')[0])

/** A component's own sheet, and those of its parts. */
const sheetsOf = (component: string) =>
  [...read('lib', component, 'style/index.js').matchAll(/"(.+\.css)"/g)].map(([, file]) =>
    read('lib', component, 'style', file),
  )

/** What a source needs of Vant's whole sheet, in the order that it has there. */
export function sheetFor(source: string) {
  const whole = read('lib/index.css')
  const imports = [...source.matchAll(importLine)].flatMap(([, names]) => importsIn(names))
  const components = new Set(imports.flatMap((name) => folderOf(name) ?? []))
  const sheets = new Set([...components].flatMap(sheetsOf))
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

/** In a build, each component is imported from its own file: Vant's index would make every page need them all. */
export const vantImports = (): Plugin => ({
  name: 'vant-imports',
  apply: 'build',
  enforce: 'post',
  transform: {
    filter: { id: /\/src\//, code: importLine },
    handler: (code) =>
      code.replace(importLine, (_line, names: string) =>
        importsIn(names)
          .map((name) => `import { ${name} } from 'vant/es/${folderOf(name)}/index.mjs'`)
          .join('\n'),
      ),
  },
})
