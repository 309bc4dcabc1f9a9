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
/** Without a listener iPhones show nothing while a control is pressed. */
document.addEventListener('touchstart', () => {}, { passive: true })
/** Parts of the app that are fetched when first used don't arrive without a network. Whoever waits for them says so, too. */
window.addEventListener('vite:preloadError', ({ payload }) => {
  payload.message = '网络连接断开，请检查网络设置'
  toast(payload.message)
})

/**
 * In a function: were this file itself to wait, Safari would run whatever is fetched later in many steps, too. Those never end
 * where the page is reloaded on the way, and the tab freezes.
 */
async function start() {
  await storage.load()
  startPages({ ...startWith(Home), replacementOf })
  const app = createApp(App).use(createPinia())
  /** Whoever has tapped waits for what comes of it, so a failure that nobody has caught is told. In a build the place is a number. */
  app.config.errorHandler = (error, _component, place) => {
    // The login page is open, which is all that there is to tell.
    if (isRefusal(error, noSession)) return
    reportError(error)
    if (/event handler$|#runtime-[56]$/.test(place)) showFailure(error)
  }
  /** The splash's footer stands in `index.html`, before any script runs. The one that takes its place goes on unfolding. */
  const unfolding = () => document.querySelector('.splash footer')?.getAnimations()[0]
  const begun = unfolding()?.startTime
  app.mount('#app')
  const going = unfolding()
  if (begun && going) going.startTime = begun
  if (savesData()) keepOffline('?sparing')
  else void fetchAhead().then(fetchAccessRules).catch(() => {}).then(() => keepOffline())
}
void start()

/** Comes last, when what it keeps is in the browser's own cache, or once the network is back. Phones have no such worker over plain HTTP. */
function keepOffline(wish = '') {
  if (!import.meta.env.PROD) return
  navigator.serviceWorker?.register(`/worker.js${wish}`).catch(() => window.addEventListener('online', () => keepOffline(wish), { once: true }))
}
