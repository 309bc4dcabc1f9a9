import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { watchPictures } from '@/platform/brokenPictures'
import { showToast } from '@/platform/notices'
import { startPages } from '@/platform/pageStack'
import * as storage from '@/platform/storage'
import App from './App.vue'
import { fetchAhead, pageTable } from './pageTable'
import './styles/base.css'

window.addEventListener('unhandledrejection', (event) => {
  event.preventDefault()
  console.warn('未处理的promise', event.reason)
})

watchPictures()
/** Parts of the app that are fetched when first used don't arrive without a network. */
window.addEventListener('vite:preloadError', () => showToast('网络连接断开，请检查网络设置'))

await storage.load()
startPages(pageTable)
createApp(App).use(createPinia()).mount('#app')
void fetchAhead()
