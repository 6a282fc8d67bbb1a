import type { Plugin, Rolldown } from 'vite'
import { homes, pathOf } from './pages.ts'

/** The scripts and sheets of a module and of all that it imports, without those that every start loads. */
function filesOf(module: string, bundle: Rolldown.OutputBundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const reachedFrom = (start?: Rolldown.OutputChunk) => {
    const reached = new Set(start ? [start] : [])
    for (const { imports } of reached)
      for (const chunk of chunks) if (imports.includes(chunk.fileName)) reached.add(chunk)
    return [...reached].flatMap(({ fileName, viteMetadata }) => [fileName, ...viteMetadata!.importedCss])
  }
  const atStart = reachedFrom(chunks.find(({ isEntry }) => isEntry))
  const files = reachedFrom(chunks.find(({ moduleIds }) => moduleIds.includes(module)))
  return [...new Set(files)].filter((file) => !atStart.includes(file))
}

/** Tells index.html which files each role's home is made of, and the role work. */
export const fileLists = (): Plugin => ({
  name: 'file-lists',
  apply: 'build',
  transformIndexHtml(html, { bundle }) {
    const ofHomes = homes.map(({ role, path, file }) => [role, { path, files: filesOf(file, bundle!) }])
    const roleWork = filesOf(pathOf('src/shell/roleWork/index.ts'), bundle!)
    return html
      .replace('/* homes */ {}', JSON.stringify(Object.fromEntries(ofHomes)))
      .replace('/* role work */ []', JSON.stringify(roleWork))
  },
})
