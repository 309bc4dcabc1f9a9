import type { Plugin } from 'vite'

/**
 * Makes Chrome compile all functions of the start file in the background while the file is downloading. Otherwise it compiles
 * each function at its first call, which takes a tenth of the start on a slow phone. The price is 0.2 MB of memory.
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
