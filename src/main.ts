import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { watchPictures } from '@/platform/brokenPictures'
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
await storage.load()
startPages(pageTable)
createApp(App).use(createPinia()).mount('#app')
void fetchAhead()
