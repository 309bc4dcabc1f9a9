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
// Code that is loaded on demand can't be loaded without a network. The user then reads this message, here and wherever the error is shown.
window.addEventListener('vite:preloadError', ({ payload }) => {
  payload.message = '网络连接断开，请检查网络设置'
  toast(payload.message)
})

/** Starts the app. A top-level `await` instead would freeze the tab in Safari if the page is reloaded while it waits. */
async function start() {
  await storage.load()
  startPages({ ...startWith(Home), replacementOf })
  const app = createApp(App).use(createPinia())
  // Shows errors of event handlers that no other code catches: after a tap, the user waits for a result. `place` describes the kind of
  // handler; a production build only has a number for it.
  app.config.errorHandler = (error, _component, place) => {
    // The login page has opened, so the user needs no message.
    if (isRefusal(error, noSession)) return
    reportError(error)
    if (/event handler$|#runtime-[56]$/.test(place)) showFailure(error)
  }
  // `index.html` contains the splash screen, so that it is visible before any script runs. Mounting the app replaces it. The new footer
  // continues the animation at the point where the old one was.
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
 * Registers the service worker. This comes last, so that the worker finds most files in the browser's cache. Without a network it tries
 * again when the network is back. Browsers have no service workers on plain HTTP.
 */
function keepOffline(wish = '') {
  if (!import.meta.env.PROD) return
  navigator.serviceWorker?.register(`/worker.js${wish}`).catch(() => window.addEventListener('online', () => keepOffline(wish), { once: true }))
}
