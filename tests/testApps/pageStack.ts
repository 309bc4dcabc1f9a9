import { createApp, defineComponent, h, ref, type Component, type VNode } from 'vue'
import '@/styles/base.css'
import { leavePage } from '@/composables/leavePage'
import PhoneScreen from '@/platform/PhoneScreen.vue'
import { openLayer } from '@/platform/layers'
import { onBackPress, onHide, onLoad, onReachBottom, onShow, onUnload, usePage } from '@/platform/page'
import { back, openPage, relaunch, replacePage, startPages } from '@/platform/pageStack'

// A small app for testing the page stack. Its pages write their events to `window.log`.

const log: string[] = []
Object.assign(window, { log, stack: { openPage, back, replacePage, relaunch } })

const button = (text: string, onClick: () => unknown) => h('button', { onClick }, text)
const Sheet = defineComponent({ emits: ['answer'], setup: () => () => h('div', { class: 'sheet' }, 'sheet') })

function page(name: string, parts: () => VNode[] = () => [], setup: () => void = () => {}): Component {
  return defineComponent(() => {
    const { query } = usePage()
    onLoad(() => log.push(`${name} load`))
    onShow(() => log.push(`${name} show`))
    onHide(() => log.push(`${name} hide`))
    onUnload(() => log.push(`${name} unload`))
    setup()
    return () => [
      h('h1', `${name} ${JSON.stringify(query)}`),
      h('input', { 'aria-label': name }),
      button('list', () => openPage('list', { of: 'a&b=c?d#e%' })),
      button('form', () => openPage('form')),
      button('late', () => openPage('late')),
      button('sheet', () => openLayer(Sheet).then(() => log.push('sheet closed'))),
      button('back', () => back()),
      ...parts(),
    ]
  })
}

const Saving = defineComponent(() => {
  const current = usePage()
  const taps = ref(0)
  return () => [button('save', () => leavePage(current, { message: '保存成功', wait: 600 })), button(`tapped ${taps.value}`, () => (taps.value += 1))]
})

const rows = Array.from({ length: 60 }, (_, index) => h('p', `row ${index}`))
const components: Record<string, Component> = {
  home: page('home', () => rows),
  list: page('list', () => rows, () => onReachBottom((isByUser) => log.push(`list end ${isByUser}`))),
  form: page('form', () => [], () => {
    let asked = 0
    onBackPress(() => (asked += 1) < 3)
  }),
  call: page('call'),
  saving: Saving,
  broken: defineComponent(() => {
    throw new Error('This page is broken')
  }),
}

startPages({
  entry: 'home',
  has: (route) => route === 'late' || route in components,
  load: (route) => components[route] ?? new Promise((resolve) => Object.assign(window, { arrive: () => resolve(page('late')) })),
  options: (route) => ({ swipesBack: route !== 'call' }),
})
createApp(PhoneScreen).mount('#app')
