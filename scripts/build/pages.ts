/*
 * Lists the folders of src/views once, at import, and finds each role's home by searching the
 * route files as plain text. Paths resolve against the working directory, so it must be the
 * project root.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { normalizePath } from 'vite'
import { roleInfo } from '../../src/utils/roles.ts'

export const pathOf = (...parts: string[]) => normalizePath(resolve(...parts))

export const areas = readdirSync('src/views', { withFileTypes: true })
  .filter((entry) => entry.isDirectory())
  .map(({ name }) => ({
    name,
    folder: pathOf('src/views', name),
    routes: pathOf('src/views', name, 'routes.ts'),
  }))

/** Each role's home, with the area and the file of its page. */
export const homes = Object.entries(roleInfo).flatMap(([role, { routerHome: path }]) =>
  areas.flatMap(({ name: area, folder, routes }) => {
    // Takes the first import() after the quoted path; an area whose routes lack that path gives
    // undefined, and flatMap drops it.
    const [, file] =
      readFileSync(routes, 'utf8')
        .split(`'${path}'`)[1]
        ?.match(/import\('([^']+)'\)/) ?? []
    return file ? { role, path, area, file: pathOf(folder, file) } : []
  }),
)
