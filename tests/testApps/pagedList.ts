import { createPinia } from 'pinia'
import { createApp, defineComponent, h, ref } from 'vue'
import '@/styles/base.css'
import CuCustom from '@/components/CuCustom.vue'
import PagedList from '@/components/PagedList.vue'
import { usePagedList } from '@/composables/usePagedList'
import { onLoad } from '@/platform/page'
import { startPages } from '@/platform/pageStack'
import PhoneScreen from '@/platform/PhoneScreen.vue'

/** A simulated server. Its requests fail while `isDown` is true. In `requests`, "first 2" means page 2 of the first list. */
const server = { isDown: false, requests: [] as string[] }
Object.assign(window, { server })

function numbers(name: string, count: number) {
  return usePagedList(
    async ({ pageNo, pageSize }) => {
      server.requests.push(`${name} ${pageNo}`)
      await new Promise((resolve) => setTimeout(resolve, 50))
      if (server.isDown) throw new Error('The server is down')
      return Array.from({ length: count }, (_, id) => ({ id })).slice((pageNo - 1) * pageSize, pageNo * pageSize)
    },
    { key: 'id' },
  )
}

const Lists = defineComponent(() => {
  const lists = [numbers('first', 45), numbers('second', 45)]
  const shown = ref(0)
  onLoad(() => lists.forEach((list) => void list.refresh()))
  const row = ({ id }: { id: number }) => h('p', { key: id, style: 'height: 60px' }, `row ${id}`)
  return () => [
    h(CuCustom, null, { content: () => 'lists' }),
    h('button', { onClick: () => (shown.value = 1) }, 'other tab'),
    ...lists.map((paged, index) => h('div', { style: { display: index === shown.value ? '' : 'none' } }, h(PagedList, { paged }, () => paged.list.map(row)))),
  ]
})

const routes = ['home', 'lists']
startPages({ entry: 'home', has: (route) => routes.includes(route), load: () => Lists, options: () => ({ canRefresh: true }) })
createApp(PhoneScreen).use(createPinia()).mount('#app')
