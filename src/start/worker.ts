/**
 * Keeps the built app on the phone, so that it starts at once and without a network, and shows its notifications.
 *
 * Every build has a store of its own. A new one waits until the last window of the one before is closed: what is open
 * goes on with the files that it began with.
 */
declare const self: ServiceWorkerGlobalScope
/** Filled in by the build: the name of its main file, and all that is kept from the start on. */
declare const BUILD: { name: string; files: string[] }

const { name, files } = BUILD
/** What belongs to the app. All else that the server has, such as the pictures of a chat, is somebody's own. */
const own = /^\/(assets\/|static\/|icon\.svg$)/
/** So many milliseconds the server has to answer before the kept page starts. */
const patience = 50

self.addEventListener('install', (event) => event.waitUntil(keepBuild()))
self.addEventListener('activate', (event) => event.waitUntil(forgetOtherBuilds()))
self.addEventListener('fetch', (event) => {
  const { method, mode, url, headers } = event.request
  const { origin, pathname } = new URL(url)
  // A player asks for parts of a file, which can't be kept.
  if (method !== 'GET' || origin !== location.origin || headers.has('range')) return
  if (mode === 'navigate' && pathname === '/') event.respondWith(startPage(event))
  else if (own.test(pathname)) event.respondWith(builtFile(event))
})

/** Where the phone saves data, only what the start needs comes ahead: all else is kept from its first use on. */
async function keepBuild(): Promise<void> {
  const page = await fetch('/')
  const start = await page.clone().text()
  const store = await caches.open(name)
  await store.addAll(location.search === '?sparing' ? files.filter((file) => start.includes(file)) : files)
  if (!(await keepPage(page))) throw new Error('The server has another build by now')
}

async function forgetOtherBuilds(): Promise<void> {
  const stores = await caches.keys()
  await Promise.all(stores.filter((store) => store.startsWith('/assets/') && store !== name).map((store) => caches.delete(store)))
  await self.clients.claim()
}

/** The server writes settings into the page, so the latest is kept, as long as it belongs to the kept files. */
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

/** What was too large to be fetched ahead is kept from its first use on. */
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

/** The window that was used last hears of the tap; where there is none the app starts with it. */
async function open(payload: unknown): Promise<void> {
  const [page] = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  if (!page) return void (await self.clients.openWindow(`/?opened=${encodeURIComponent(JSON.stringify(payload))}`))
  page.postMessage(payload)
  await page.focus().catch(() => {})
}

export {}
