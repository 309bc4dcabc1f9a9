import { createApp, defineComponent, h, ref } from 'vue'
import '@/styles/base.css'
import { passLoginOrRegister } from '@/api/user'
import { cropImage } from '@/composables/cropImage'
import { useMediaEntries } from '@/composables/useMediaEntries'
import { storageKey } from '@/config'
import CropperPage from '@/pages/cropper/cropper.vue'
import PhoneScreen from '@/platform/PhoneScreen.vue'
import { startPages } from '@/platform/pageStack'
import { drawQrCode } from '@/platform/qrCodes'
import { scanCode } from '@/media'
import { set } from '@/platform/storage'

/** A form for pictures, a video and an avatar, with a button for scanning a QR code. */
const Form = defineComponent(() => {
  const media = useMediaEntries({ pictures: 9, videoSeconds: 40 })
  const avatar = ref('')
  const scanned = ref('')
  const button = (name: string, onClick: () => unknown) => h('button', { onClick }, name)
  return () => [
    button('pictures', media.pickPictures),
    button('video', media.pickVideo),
    button('avatar', async () => (avatar.value = (await cropImage({ width: 600 })) ?? 'none')),
    button('scan', async () => (scanned.value = (await scanCode()).result)),
    ...media.entries.map((entry) =>
      h('figure', { key: entry.id }, [
        h('img', { src: entry.thumb, width: 90 }),
        button('remove', () => media.remove(entry)),
        button('first', () => media.move(entry, 0)),
        button('preview', () => media.preview(entry)),
      ]),
    ),
    h('img', { src: drawQrCode('https://example.com/#/pages/my?name=猫&狗'), alt: 'code', width: 200 }),
    h('img', { src: avatar.value, alt: 'avatar' }),
    h('p', { role: 'note' }, scanned.value),
    h('output', media.isUploading || !media.entries.length ? '' : JSON.stringify([...media.stored('picture'), ...media.stored('video')])),
  ]
})

const { token } = await passLoginOrRegister({ mobile: '13911112222', password: 'Miaow-2468' })
await set(storageKey.token, token)
startPages({ entry: 'form', has: (route) => ['form', 'pages/cropper/cropper'].includes(route), load: (route) => (route === 'form' ? Form : CropperPage) })
createApp(PhoneScreen).mount('#app')
