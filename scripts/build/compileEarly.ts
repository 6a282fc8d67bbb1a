import type { Plugin } from 'vite'

/** Has the browser compile each script while it is still coming, not piece by piece at the first taps. */
export const compileEarly = (): Plugin => ({
  name: 'compile-early',
  generateBundle: {
    // The hint counts only in the first line, where Vite puts its list of files.
    order: 'post',
    handler(_options, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
})
