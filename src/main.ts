import { createPinia } from 'pinia'
import { createApp } from 'vue'
import * as storage from '@/platform/storage'
import { startPages } from '@/platform/pageStack'
import App from './App.vue'
import { pageTable } from './pageTable'
import './styles/base.css'

await storage.load()
startPages(pageTable)
createApp(App).use(createPinia()).mount('#app')
