import { createPinia } from 'pinia'
import { createApp, defineComponent, h, ref, type Component } from 'vue'
import '@/styles/base.css'
import CuCustom from '@/components/CuCustom.vue'
import CommentParser from '@/components/text/CommentParser.vue'
import RichText from '@/components/text/RichText.vue'
import { usePage } from '@/platform/page'
import { startPages } from '@/platform/pageStack'
import PhoneScreen from '@/platform/PhoneScreen.vue'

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

const title = (name: string) => defineComponent(() => () => h('h1', `${name} ${JSON.stringify(usePage().query)}`))
const components: Record<string, Component> = { 'pages/home/home': title('home'), 'pages/toHtml/toHtml': title('viewer'), text: Text, comment: Comment }
startPages({ entry: 'pages/home/home', has: (route) => route in components, load: (route) => components[route] ?? Text })
createApp(PhoneScreen).use(createPinia()).mount('#app')
