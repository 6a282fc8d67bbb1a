import type { Plugin } from 'vite'
import { gatePages } from '../../src/shell/gatePages.ts'
import { allPages, isHome, pagesIn, withImportsInPlace } from './pages.ts'

/**
 * For each `import()` the build lists the files that it needs: some 10 kB for all pages. So the imports are
 * moved from the routes to shell/pageTable.ts, which loads later. The homes and the gate keep theirs.
 */
export function pageTable(): Plugin {
  let table: ReturnType<typeof allPages>
  return {
    name: 'page-table',
    apply: 'build',
    enforce: 'pre',
    buildStart() {
      table = allPages().filter(({ path, name }) => !isHome(path) && !gatePages.includes(name))
    },
    load: {
      filter: { id: /src\/shell\/pageTable\.ts$/ },
      handler: () => `export default [${table.map(({ file }) => `() => import('${file}')`).join()}]`,
    },
    transform: {
      filter: { id: /src\/views\/\w+\/routes\.ts$/ },
      handler(source, id) {
        let text = withImportsInPlace(source)
        for (const { line, name, load } of pagesIn(text, id)) {
          const row = table.findIndex((page) => page.name === name)
          if (row >= 0) text = text.replace(line, line.replace(load, `loadPage(${row})`))
        }
        return `import { loadPage } from '@/shell/lateImports'\n${text}`
      },
    },
  }
}
