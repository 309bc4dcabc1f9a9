import { createPinia } from 'pinia'
import { createApp, defineComponent, h, ref } from 'vue'
import '@/styles/base.css'
import Notifications from '@/components/Notifications.vue'
import UpdatePage from '@/components/UpdatePage.vue'
import { chooseOne, showModal } from '@/platform/dialogs'
import { logInWithOneTap } from '@/platform/oneTapLogin'
import { startPages } from '@/platform/pageStack'
import { pay } from '@/platform/payment'
import PhoneScreen from '@/platform/PhoneScreen.vue'
import { previewPictures } from '@/platform/preview'
import * as storage from '@/platform/storage'
import { authoriseWechat } from '@/platform/wechat'
import { checkPermission, chooseLocation, openMap } from '@/utils/device'

/** The services of the phone that this app tests. The page has a button for each service, and shows its result after a tap. */
const services: Record<string, () => Promise<unknown>> = {
  modal: () => showModal({ title: '提示', content: '确定要删除这条动态吗？' }),
  choice: () => chooseOne(['拍摄', '从相册选择']),
  camera: () => checkPermission('android.permission.CAMERA'),
  pick: () => chooseLocation(),
  map: () => openMap({ latitude: 31.215, longitude: 121.552, address: '上海市浦东新区锦绣路1001号' }),
  wechat: () => authoriseWechat(),
  carrier: () => logInWithOneTap('验证码登录'),
  pay: () => pay({ provider: 'alipay', orderInfo: { subject: '猫粮', amount: 12.5, notifyUrl: '/paid' } }),
  pictures: () => previewPictures(['one', 'two'], 0),
}

const Home = defineComponent(() => {
  const answer = ref('')
  const updatePage = ref<InstanceType<typeof UpdatePage>>()
  const notifications = ref<InstanceType<typeof Notifications>>()
  async function use(name: string) {
    answer.value = '…'
    const said = await services[name]?.().catch((error: Error & { code?: number }) => `${error.message} ${error.code ?? ''}`)
    answer.value = JSON.stringify(said) ?? 'nothing'
  }
  async function update() {
    answer.value = JSON.stringify((await updatePage.value?.check())?.needUp)
    updatePage.value?.upgrade()
  }
  const button = (name: string, onClick: () => unknown) => h('button', { key: name, style: 'display: block; height: 44px', onClick }, name)
  return () => [
    ...Object.keys(services).map((name) => button(name, () => use(name))),
    button('update', update),
    button('notifications', () => notifications.value?.open()),
    h('output', answer.value),
    h(UpdatePage, { ref: updatePage }),
    h(Notifications, { ref: notifications, onClose: () => (answer.value += 'closed ') }),
  ]
})

await storage.load()
startPages({ entry: 'home', has: (route) => ['home', 'above'].includes(route), load: () => Home })
createApp(PhoneScreen).use(createPinia()).mount('#app')
