import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { normalizePath } from 'vite'
import { roleInfo } from '../../src/utils/roles.ts'

export const pathOf = (...parts: string[]) => normalizePath(resolve(...parts))

const routeLine = /page\(\s*'([^']+)',\s*'([^']+)',\s*'[^']*',\s*\(\) => (import\('(\.[^']+)'\))/g

const namedImport = /^const (\w+) = (\(\) => import\('[^']+'\))$/gm

/** Routes that share a file may use a named import function: this inlines it in each of them. */
export function withImportsInPlace(text: string) {
  for (const [line, name, load] of text.matchAll(namedImport))
    text = text.replace(line, '').replace(new RegExp(`(?<=',\\s*)${name}\\b`, 'g'), load)
  return text
}

/** The pages in the text of a `routes.ts`. */
export const pagesIn = (text: string, routesFile: string) =>
  [...text.matchAll(routeLine)].map(([line, path, name, load, file]) => ({
    line,
    path,
    name,
    load,
    file: pathOf(dirname(routesFile), file),
  }))

export const allPages = () =>
  readdirSync('src/views')
    .map((area) => `src/views/${area}/routes.ts`)
    .filter(existsSync)
    .flatMap((file) => pagesIn(withImportsInPlace(readFileSync(file, 'utf8')), file))

export const isHome = (path: string) => Object.values(roleInfo).some(({ routerHome }) => routerHome === path)
