import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { normalizePath } from 'vite'
import { roleInfo } from '../../src/utils/roles.ts'

export const pathOf = (...parts: string[]) => normalizePath(resolve(...parts))

const routeLine = /page\(\s*'([^']+)',\s*'([^']+)',\s*'[^']*',\s*\(\) => (import\('(\.[^']+)'\))/g

/** The built pages in the text of a `routes.ts`. */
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
    .flatMap((file) => pagesIn(readFileSync(file, 'utf8'), file))

export const isHome = (path: string) => Object.values(roleInfo).some(({ routerHome }) => routerHome === path)
