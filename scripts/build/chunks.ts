import type { Rolldown } from 'vite'
import { joinFiles, type File } from './joinFiles.ts'
import { areas, homes, pathOf } from './pages.ts'

interface Graph {
  getModuleInfo(id: string): Rolldown.ModuleInfo | null
}

const isStyle = (id: string) => /type=style|\.css$/.test(id)

/** By module: the name of the file that it goes into. */
function placeAll(graph: Graph) {
  const names = new Map<string, string>()
  const importsOf = (id: string) => graph.getModuleInfo(id)?.importedIds ?? []

  /** A page's modules that have no file yet. */
  function neededBy(page: string) {
    const modules = new Set([page])
    for (const id of modules) for (const one of importsOf(id)) if (!names.has(one)) modules.add(one)
    return modules
  }

  for (const id of neededBy(pathOf('index.html'))) names.set(id, 'start')

  const areasWith = new Map<string, Set<string>>()
  for (const { area, file } of homes)
    for (const id of neededBy(file)) areasWith.set(id, (areasWith.get(id) ?? new Set()).add(area))
  for (const [id, { size }] of areasWith) if (size > 1) names.set(id, 'homes')

  const pages = areas.flatMap(({ routes }) => graph.getModuleInfo(routes)?.dynamicallyImportedIds ?? [])
  const pagesWith = new Map<string, bigint>()
  let homeBits = 0n
  for (const [place, page] of [...pages, pathOf('src/shell/roleWork/index.ts')].entries()) {
    const bit = 1n << BigInt(place)
    if (homes.some(({ file }) => file === page)) homeBits |= bit
    for (const id of neededBy(page)) pagesWith.set(id, (pagesWith.get(id) ?? 0n) | bit)
  }

  const files = new Map<bigint, File>()
  for (const [id, users] of pagesWith)
    if (isStyle(id)) names.set(id, users & homeBits ? 'homes' : 'pages')
    else {
      const file = files.get(users) ?? { pages: users, modules: [], imports: [], size: 0 }
      file.modules.push(id)
      file.imports.push(...importsOf(id))
      file.size += graph.getModuleInfo(id)?.code?.length ?? 0
      files.set(users, file)
    }
  joinFiles(files, homeBits).forEach(({ modules }, number) => {
    for (const id of modules) names.set(id, `pages${number}`)
  })
  return names
}

/**
 * The build makes one script for the start and one for what homes share. All else lies in files of what the
 * same pages need; small ones are joined where that saves time. Sheets: the start's, the homes', the pages'.
 */
export function fileOfModule() {
  let names: Map<string, string> | undefined
  return (id: string, graph: Graph) => (names ??= placeAll(graph)).get(id)
}
