import type { Rolldown } from 'vite'
import { areas, homes, pathOf } from './pages.ts'

interface Graph {
  getModuleInfo(id: string): Rolldown.ModuleInfo | null
}

/** By module: the name of the file that it goes into. */
type Files = Map<string, string>

interface User {
  name: string
  modules: string[]
}

/** Places what isn't placed yet: modules with a single user in a file of his name, the others in `shared`. */
function place(files: Files, graph: Graph, shared: string, users: User[]) {
  const usersOf = new Map<string, Set<string>>()
  for (const { name, modules } of users) {
    const needed = new Set(modules)
    for (const id of needed) {
      if (files.has(id)) continue
      usersOf.set(id, (usersOf.get(id) ?? new Set()).add(name))
      for (const one of graph.getModuleInfo(id)?.importedIds ?? []) needed.add(one)
    }
  }
  for (const [id, [name, ...others]] of usersOf) files.set(id, others.length ? shared : name)
}

function placeAll(graph: Graph) {
  const files: Files = new Map()
  const pagesIn = (routes: string) => graph.getModuleInfo(routes)?.dynamicallyImportedIds ?? []
  place(files, graph, 'start', [{ name: 'start', modules: [pathOf('src/main.ts')] }])
  place(
    files,
    graph,
    'homes',
    homes.map(({ area, file }) => ({ name: `${area}Home`, modules: [file] })),
  )
  place(files, graph, 'pages', [
    ...areas.map(({ name, routes }) => ({ name, modules: pagesIn(routes) })),
    { name: 'roleWork', modules: [pathOf('src/shell/roleWork/index.ts')] },
  ])
  return files
}

/**
 * The build makes one file for the start, one for all homes, one for all pages, and one for what a single
 * area adds to its homes or pages. So a page needs few files, and the first page doesn't grow with the others.
 */
export function fileOfModule() {
  let files: Files | undefined
  return (id: string, graph: Graph) => (files ??= placeAll(graph)).get(id)
}
