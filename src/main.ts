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
// Code that is loaded on demand may need the network. If it can't be loaded, a toast asks the user to check the network. The error gets the
// same text, because callers may show the error.
window.addEventListener('vite:preloadError', ({ payload }) => {
  payload.message = '网络连接断开，请检查网络设置'
  toast(payload.message)
})

/** Starts the app. This is a function, because Safari freezes the tab if the page is reloaded during a top-level `await`. */
async function start() {
  await storage.load()
  startPages({ ...startWith(Home), replacementOf })
  const app = createApp(App).use(createPinia())
  // Handles errors in components that no other code catches. Only errors from event handlers are shown to the user.
  app.config.errorHandler = (error, _component, place) => {
    // If there is no session, the login page opens, so this error is neither logged nor shown.
    if (isRefusal(error, noSession)) return
    reportError(error)
    // In a production build, `place` is a link that ends with a number for the kind of code: 5 and 6 are event handlers.
    if (/event handler$|#runtime-[56]$/.test(place)) showFailure(error)
  }
  // `index.html` already shows a splash screen. When the app replaces this screen, the footer's animation continues instead of starting again.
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
 * Registers the service worker, which stores the app on the phone. This happens last, so that most files are already in the browser's
 * cache. If `wish` is "?sparing", the worker at first only stores the files that the start needs.
 */
function keepOffline(wish = '') {
  if (!import.meta.env.PROD) return
  navigator.serviceWorker?.register(`/worker.js${wish}`).catch(() => window.addEventListener('online', () => keepOffline(wish), { once: true }))
}
