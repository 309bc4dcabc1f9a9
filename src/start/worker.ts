/**
 * The service worker. It stores the app on the phone, so that the app starts without a network. It also reacts to tapped notifications.
 *
 * Each build has its own cache, because open windows need the files of their own build. A new build becomes active after all old windows
 * are closed.
 */

declare const self: ServiceWorkerGlobalScope
/** The build replaces this constant with the name of its main file and the list of files to store at once. */
declare const BUILD: { name: string; files: string[] }

const { name, files } = BUILD
/** Apart from the HTML page, only files with these paths are stored. Other files can be private, such as the pictures of a chat. */
const own = /^\/(assets\/|static\/|icon\.svg$)/
/** How long to wait for the server's version of the HTML page, in milliseconds. After that, the stored version is shown. */
const patience = 50

self.addEventListener('install', (event) => event.waitUntil(keepBuild()))
self.addEventListener('activate', (event) => event.waitUntil(forgetOtherBuilds()))
self.addEventListener('fetch', (event) => {
  const { method, mode, url, headers } = event.request
  const { origin, pathname } = new URL(url)
  // Players request parts of a file, which can't be cached.
  if (method !== 'GET' || origin !== location.origin || headers.has('range')) return
  if (mode === 'navigate' && pathname === '/') event.respondWith(startPage(event))
  else if (own.test(pathname)) event.respondWith(builtFile(event))
})

/** Stores the files in `BUILD`. If the user has turned on the phone's data saver, stores only those that are needed to start the app. */
async function keepBuild(): Promise<void> {
  const page = await fetch('/')
  const start = await page.clone().text()
  const store = await caches.open(name)
  await store.addAll(location.search === '?sparing' ? files.filter((file) => start.includes(file)) : files)
  if (!(await keepPage(page))) throw new Error('The server already has another build')
}

async function forgetOtherBuilds(): Promise<void> {
  const stores = await caches.keys()
  await Promise.all(stores.filter((store) => store.startsWith('/assets/') && store !== name).map((store) => caches.delete(store)))
  await self.clients.claim()
}

/** Stores the HTML page, which can change without a new build. Returns false if the server has sent an error, or a page of another build. */
async function keepPage(page: Response): Promise<boolean> {
  if (!page.ok || !(await page.clone().text()).includes(name)) return false
  const store = await caches.open(name)
  await store.put('/', page)
  return true
}

async function startPage(event: FetchEvent): Promise<Response> {
  const kept = await caches.match('/')
  const fresh = fetch('/')
  event.waitUntil(fresh.then((page) => keepPage(page.clone())).catch(() => {}))
  if (!kept) return fresh
  const late = new Promise<Response>((resolve) => setTimeout(resolve, patience, kept))
  return Promise.race([fresh.then((page) => (page.ok ? page : kept)), late]).catch(() => kept)
}

/** Returns a file of the app, and stores the file if it isn't stored yet. */
async function builtFile(event: FetchEvent): Promise<Response> {
  const kept = await caches.match(event.request)
  if (kept) return kept
  const file = await fetch(event.request)
  const copy = file.clone()
  if (file.ok) event.waitUntil(caches.open(name).then((store) => store.put(event.request, copy)))
  return file
}

self.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(open(event.notification.data))
})

/** Passes the tapped notification to the most recently used window, or starts the app with it if none is open. */
async function open(payload: unknown): Promise<void> {
  const [page] = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  if (!page) return void (await self.clients.openWindow(`/?opened=${encodeURIComponent(JSON.stringify(payload))}`))
  page.postMessage(payload)
  await page.focus().catch(() => {})
}

export {}
