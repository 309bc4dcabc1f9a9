import type { Plugin } from 'vite'

/**
 * Has the browser make the whole start file ready beside the app, while it still arrives. Else it would stop at every function
 * that is called for the first time, a tenth of the start on a slow phone. The price is 0.2 MB of memory.
 */
export function ready(): Plugin {
  return {
    name: 'ready',
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        for (const file of Object.values(bundle)) if (file.type === 'chunk' && file.name === 'start') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      },
    },
  }
}
