import { createPinia } from 'pinia'
import { createApp, defineComponent, h, ref, type Component } from 'vue'
import '@/styles/base.css'
import CuCustom from '@/components/CuCustom.vue'
import PagedList from '@/components/PagedList.vue'
import CommentParser from '@/components/text/CommentParser.vue'
import RichText from '@/components/text/RichText.vue'
import { leavePage } from '@/composables/leavePage'
import { usePagedList } from '@/composables/usePagedList'
import PhoneScreen from '@/platform/PhoneScreen.vue'
import { onLoad, usePage } from '@/platform/page'
import { startPages } from '@/platform/pageStack'

/** What many pages share, on the real page frame. A test changes `window.server` to make requests fail. */
const server = { isDown: false, asked: [] as string[] }
Object.assign(window, { server })

function numbers(name: string, count: number) {
  return usePagedList(
    async ({ pageNo, pageSize }) => {
      server.asked.push(`${name} ${pageNo}`)
      await new Promise((resolve) => setTimeout(resolve, 50))
      if (server.isDown) throw new Error('The server is down')
      return Array.from({ length: count }, (_, id) => ({ id })).slice((pageNo - 1) * pageSize, pageNo * pageSize)
    },
    { key: 'id' },
  )
}

const List = defineComponent(() => {
  const lists = [numbers('first', 45), numbers('second', 45)]
  const shown = ref(0)
  onLoad(() => lists.forEach((list) => void list.refresh()))
  const row = ({ id }: { id: number }) => h('p', { key: id, style: 'height: 60px' }, `row ${id}`)
  return () => [
    h(CuCustom, null, { content: () => 'list' }),
    h('button', { onClick: () => (shown.value = 1) }, 'other tab'),
    ...lists.map((paged, index) => h('div', { style: { display: index === shown.value ? '' : 'none' } }, h(PagedList, { paged }, () => paged.list.map(row)))),
  ]
})

const Text = defineComponent(() => {
  const { html = '' } = usePage().query
  return () => [h(CuCustom, null, { content: () => 'text' }), h(RichText, { html })]
})

const Comment = defineComponent(() => {
  const taps = ref<string[]>([])
  const mention = [{ userId: '7', userName: 'Amy' }]
  const text = h(CommentParser, { content: '<u>Amy</u><e>微笑</e> <b>好</b>', mention, onClickUser: ({ userId }) => taps.value.push(userId) })
  return () => h('button', { onClick: () => taps.value.push('row') }, [text, h('output', taps.value.join())])
})

const Form = defineComponent(() => {
  const page = usePage()
  const taps = ref(0)
  return () => [
    h('button', { onClick: () => leavePage(page, { message: '保存成功', wait: 600 }) }, 'save'),
    h('button', { onClick: () => (taps.value += 1) }, `tapped ${taps.value}`),
  ]
})

const title = (name: string) => defineComponent(() => () => h('h1', `${name} ${JSON.stringify(usePage().query)}`))
const components: Record<string, Component> = {
  'pages/home/home': title('home'),
  'pages/toHtml/toHtml': title('viewer'),
  list: List, text: Text, comment: Comment, form: Form,
}
startPages({ entry: 'pages/home/home', has: (route) => route in components, load: (route) => components[route] ?? Form, options: (route) => ({ canRefresh: route === 'list' }) })
createApp(PhoneScreen).use(createPinia()).mount('#app')
