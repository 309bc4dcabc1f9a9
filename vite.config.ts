import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { defineConfig } from 'vitest/config'
import { licences, noteLicences } from './build/licences.ts'
import { offline } from './build/offline.ts'
import { ready } from './build/ready.ts'
import { styles } from './build/styles.ts'
import { vant } from './build/vant.ts'

const backend = process.env.APP_BACKEND ?? 'http://127.0.0.1:8080'

/** In bytes. What is larger, such as the table of all regions, only few pages need. */
const largestShared = 40_000

/**
 * Cut up by what pages share, the code would be a thousand files, a hundred of them for one page. So the start is one
 * file, what many pages use another, and what the pages of one area share a third.
 */
const groups = [
  { name: 'start', test: /\/src\/main\.ts$/, priority: 3 },
  { name: 'editor', test: /prosemirror/, priority: 3 },
  { name: 'parts', minShareCount: 8, maxModuleSize: largestShared, priority: 2 },
  { name: 'small', test: /~icons|\/src\/(api|utils|store)\//, minShareCount: 2, maxModuleSize: largestShared, priority: 2 },
  { debugName: 'areas', name: (id: string) => /\/src\/areas\/(\w+)/.exec(id)?.[1] ?? null, minShareCount: 2, priority: 1 },
]

export default defineConfig({
  plugins: [vant(), styles(), vue(), icons({ compiler: 'vue3', scale: 1 }), noteLicences(), licences(), ready(), offline()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: {
    target: ['chrome113', 'safari16.4'],
    assetsInlineLimit: 2048,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: { codeSplitting: { groups } },
      // The player of gifts has code for browsers without workers, which the app doesn't reach; the start fetches the chats on its own.
      checks: { eval: false, ineffectiveDynamicImport: false },
    },
  },
  worker: { format: 'es', plugins: () => [noteLicences()] },
  // The backend sees the page's own host, by which it names its files.
  server: { proxy: Object.fromEntries(['/api', '/bucket', '/world', '/calls'].map((path) => [path, { target: backend, ws: path === '/calls' }])) },
  test: {
    include: ['{src,server,build}/**/*.test.ts'],
    environment: 'happy-dom',
    restoreMocks: true,
    silent: 'passed-only',
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // Controls bring their style, which only the build understands.
    server: { deps: { inline: ['vant'] } },
  },
})
