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

/** Modules above this size, in bytes, stay out of the files `parts` and `small`, so that these files don't become too large. */
const largestShared = 40_000

/** How the code is split into files. Without these groups, a single page would have to load very many small files. */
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
      // Hides two warnings that don't apply. `svga` uses `eval` only if web workers are switched off, which the app never does. The dynamic
      // import of the chat store does have an effect.
      checks: { eval: false, ineffectiveDynamicImport: false },
    },
  },
  worker: { format: 'es', plugins: () => [noteLicences()] },
  // The proxy keeps the `Host` header of the page: the backend builds the addresses of uploaded files from it.
  server: { proxy: Object.fromEntries(['/api', '/bucket', '/world', '/calls'].map((path) => [path, { target: backend, ws: path === '/calls' }])) },
  test: {
    include: ['{src,server,build}/**/*.test.ts'],
    environment: 'happy-dom',
    restoreMocks: true,
    silent: 'passed-only',
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // `vant()` adds imports of Vant's CSS. Node can't load CSS, so Vite has to process the whole package.
    server: { deps: { inline: ['vant'] } },
  },
})
