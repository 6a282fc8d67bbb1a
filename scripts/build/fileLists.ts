import type { Plugin, Rolldown } from 'vite'
import { homes, pathOf } from './pages.ts'

/** The scripts and sheets of a module and of all that it imports, without the start, which index.html names itself. */
function filesOf(module: string, bundle: Rolldown.OutputBundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const reached = new Set(chunks.filter(({ moduleIds }) => moduleIds.includes(module)))
  for (const { imports } of reached)
    for (const chunk of chunks) if (imports.includes(chunk.fileName) && !chunk.isEntry) reached.add(chunk)
  const files = [...reached].flatMap(({ fileName, viteMetadata }) => [fileName, ...viteMetadata!.importedCss])
  return [...new Set(files)]
}

/** Writes a value where the page has that comment. */
function fillIn(html: string, place: string, value: unknown) {
  if (!html.includes(place)) throw new Error(`index.html lacks the place for ${place}`)
  return html.replace(place, JSON.stringify(value))
}

/** Tells index.html which files each role's home is made of, and the role work. */
export const fileLists = (): Plugin => ({
  name: 'file-lists',
  apply: 'build',
  transformIndexHtml(html, { bundle }) {
    const ofHomes = homes.map(({ role, path, file }) => [role, { path, files: filesOf(file, bundle!) }])
    const roleWork = filesOf(pathOf('src/shell/roleWork/index.ts'), bundle!)
    const withHomes = fillIn(html, '/* homes */ {}', Object.fromEntries(ofHomes))
    return fillIn(withHomes, '/* role work */ []', roleWork)
  },
})
