import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

/**
 * The service worker doesn't download files above about this size, in bytes, in advance. Few users need them, so they are cached when they
 * are first used.
 */
const largestAhead = 300_000

/** Builds the service worker that caches the app on the phone, and writes the list of files to cache into it. */
export function offline(): Plugin {
  return {
    name: 'offline',
    apply: 'build',
    buildStart() {
      this.emitFile({ type: 'chunk', id: fileURLToPath(new URL('../src/start/worker.ts', import.meta.url)), fileName: 'worker.js' })
    },
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const all = Object.values(bundle).map((file) => ({ path: '/' + file.fileName, content: file.type === 'chunk' ? file.code : file.source }))
        const page = String(all.find(({ path }) => path === '/index.html')?.content)
        const name = /\/assets\/[^"]+\.js/.exec(page)?.[0]
        const files = all.filter(({ path, content }) => path.startsWith('/assets/') && content.length < largestAhead).map(({ path }) => path)
        const worker = bundle['worker.js']
        if (!name || worker?.type !== 'chunk') throw new Error('The service worker or index.html is missing from the build')
        worker.code = worker.code.replace('BUILD', () => JSON.stringify({ name, files: ['/icon.svg', ...files] }))
      },
    },
  }
}
