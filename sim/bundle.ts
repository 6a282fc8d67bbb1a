/*
 * Builds an entry file in memory into one script that also adds its own styles to the page, and
 * keeps each result by file name.
 */
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { build, type Rolldown } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const bundles = new Map<string, Promise<string>>()

/** A file of this folder with all that it imports, as one classic script. */
async function make(file: string) {
  const output = (await build({
    root,
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    plugins: [vue()],
    resolve: { alias: { '@': `${root}src` } },
    define: { 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      minify: false,
      lib: { entry: `${root}sim/${file}`, formats: ['iife'], name: '_' },
    },
  })) as Rolldown.RolldownOutput[]
  const [script, styles] = output[0].output
  if (styles?.type !== 'asset') return script.code
  // As a JSON string, the sheet's quotes and line breaks can't end the literal.
  const css = JSON.stringify(String(styles.source))
  return `document.head.append(Object.assign(document.createElement('style'), { textContent: ${css} }));\n${script.code}`
}

export function bundle(file: string) {
  // The promise is stored at once, so that callers during a build share it. A rejected one also
  // stays until `forgetBundles`.
  if (!bundles.has(file)) bundles.set(file, make(file))
  return bundles.get(file)!
}

export const forgetBundles = () => bundles.clear()
