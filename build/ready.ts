import type { Plugin } from 'vite'

/**
 * Makes the app start faster in Chrome. A comment at the beginning of the start file tells Chrome to compile all functions in the background
 * while the file is downloading. Without it, Chrome compiles each function when it first runs, which takes a tenth of the starting time on a
 * slow phone.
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
