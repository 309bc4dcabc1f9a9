import { createPinia } from 'pinia'
import { createApp, defineComponent, h, ref, type Component } from 'vue'
import '@/styles/base.css'
import ArticleInput from '@/components/richInput/ArticleInput.vue'
import CommentForm, { type CommentDraft } from '@/components/CommentForm.vue'
import RichInput from '@/components/richInput/RichInput.vue'
import PhoneScreen from '@/platform/PhoneScreen.vue'
import { usePage } from '@/platform/page'
import { startPages } from '@/platform/pageStack'
import { load } from '@/platform/storage'
import { delta2param, param2delta, type Contents } from '@/utils/contents'

/** A page with the input for short texts. Below the input, the page shows the text in the form in which the app would store it. */
const Input = defineComponent(() => {
  const { limit = '1000', text = '' } = usePage().query
  const input = ref<InstanceType<typeof RichInput>>()
  const contents = ref<Contents>([])
  const fill = () => input.value?.load(param2delta({ content: text, mention: [{ userId: '7', userName: 'Amy' }, { userId: '8', userName: 'Amy' }] }))
  return () => [
    h(RichInput, { ref: input, placeholder: '写点什么吧', limit: Number(limit), onChange: (written: Contents) => (contents.value = written) }),
    h('button', { onClick: fill }, 'load'),
    h('button', { onPointerdown: (tap: Event) => tap.preventDefault(), onClick: () => input.value?.insertEmoji('微笑') }, 'smile'),
    h('output', JSON.stringify(delta2param(contents.value))),
  ]
})

const Form = defineComponent(() => {
  const form = ref<InstanceType<typeof CommentForm>>()
  const draft = ref<CommentDraft>()
  const sent = ref('')
  return () => [
    h('button', { onClick: () => form.value?.open(draft.value) }, 'write'),
    h('output', sent.value),
    h(CommentForm, { ref: form, onSend: ({ value, mention }) => (sent.value = JSON.stringify({ value, mention })), onClose: (kept: CommentDraft) => (draft.value = kept) }),
  ]
})

const Article = defineComponent(() => {
  const { html = '' } = usePage().query
  const input = ref<InstanceType<typeof ArticleInput>>()
  const written = ref('')
  return () => [
    h('button', { onClick: () => input.value?.setContent({ html }) }, 'load'),
    h('button', { onClick: () => (written.value = input.value?.getContent().html ?? '') }, 'read'),
    h('output', written.value),
    h(ArticleInput, { ref: input, hint: '请输入正文', tools: ['undo', 'redo', 'paragraph', 'picture', 'bold', 'divider', 'link', 'clear'] }),
  ]
})

const components: Record<string, Component> = { 'pages/home/home': Input, form: Form, article: Article }
await load()
startPages({ entry: 'pages/home/home', has: (route) => route in components, load: (route) => components[route] ?? Input })
createApp(PhoneScreen).use(createPinia()).mount('#app')
