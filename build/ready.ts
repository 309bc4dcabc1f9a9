import type { Plugin } from 'vite'

/**
 * Makes the app start faster: a comment in the file `start` makes Chrome compile all functions of this file during the download. Without the
 * comment, Chrome compiles most functions only when they first run.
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
