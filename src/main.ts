import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { showFailure } from '@/composables/useAction'
import { watchPictures } from '@/platform/brokenPictures'
import { savesData } from '@/platform/network'
import { toast } from '@/platform/notices'
import { startPages } from '@/platform/pageStack'
import * as storage from '@/platform/storage'
import { noSession } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'
import App from './App.vue'
import { fetchAccessRules, replacementOf } from './pageAccess'
import { fetchAhead, startWith } from './pageTable'
import Home from './pages/home/home.vue'
import './styles/base.css'

window.addEventListener('unhandledrejection', (event) => {
  event.preventDefault()
  console.warn('未处理的promise', event.reason)
})

watchPictures()
// iPhones show the pressed look of buttons (`:active`) only if the page listens to touches.
document.addEventListener('touchstart', () => {}, { passive: true })
// Code that is loaded on demand can't be loaded without a network. A toast then tells the user the reason. The error gets the same text,
// because some callers show the message of the error.
window.addEventListener('vite:preloadError', ({ payload }) => {
  payload.message = '网络连接断开，请检查网络设置'
  toast(payload.message)
})

/** Starts the app. This is a function, because Safari freezes the tab if the page is reloaded during a top-level `await`. */
async function start() {
  await storage.load()
  startPages({ ...startWith(Home), replacementOf })
  const app = createApp(App).use(createPinia())
  // Logs errors that no other code catches. If an error comes from an event handler, it is also shown, because the user waits for the result
  // of their tap. `place` says where the error happened. In a production build, `place` is a link that ends with a number, and the numbers 5
  // and 6 mean event handlers.
  app.config.errorHandler = (error, _component, place) => {
    // If there is no session, the login page opens, so the user needs no message.
    if (isRefusal(error, noSession)) return
    reportError(error)
    if (/event handler$|#runtime-[56]$/.test(place)) showFailure(error)
  }
  // `index.html` contains a copy of the splash screen, which is visible before any script runs. Mounting the app replaces this copy with
  // the real splash screen. The new footer then continues the animation at the point that the old footer has reached.
  const unfolding = () => document.querySelector('.splash footer')?.getAnimations()[0]
  const begun = unfolding()?.startTime
  app.mount('#app')
  const going = unfolding()
  if (begun && going) going.startTime = begun
  if (savesData()) keepOffline('?sparing')
  else void fetchAhead().then(fetchAccessRules).catch(() => {}).then(() => keepOffline())
}
void start()

/**
 * Registers the service worker. This happens last, so that the worker finds most files in the browser's cache. If there is no network, the
 * app tries again when the network is back. On plain HTTP, browsers have no service workers. `wish` is added to the worker's URL:
 * "?sparing" makes the worker store only the files that the start needs.
 */
function keepOffline(wish = '') {
  if (!import.meta.env.PROD) return
  navigator.serviceWorker?.register(`/worker.js${wish}`).catch(() => window.addEventListener('online', () => keepOffline(wish), { once: true }))
}
