import CameraIcon from '~icons/ph/film-strip-duotone'
import PersonIcon from '~icons/ph/identification-card-duotone'
import PictureIcon from '~icons/ph/image-duotone'
import PlaceIcon from '~icons/ph/map-pin-duotone'
import GroupIcon from '~icons/ph/users-three-duotone'
import { ConversationType } from '@/api/conversationType'
import type { UserFace } from '@/api/face'
import type { MsgType } from '@/api/imMessage'
import { showFailure } from '@/composables/useAction'
import { msgTypes } from '@/IM'
import { chooseImage, chooseVideo, formatHEIC, getImageInfo } from '@/media'
import { toast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { useChatStore, type NewMessage } from '@/store/modules/chat'
import type { Chat } from '@/store/modules/chat/conversations'
import { chooseLocation } from '@/utils/device'
import type { ComposerMenu } from './Composer.vue'

/** The maximum length of a video, in seconds. */
const longestVideo = 60
const [userPicker, groupPicker] = ['chatSub/user/choose', 'chatSub/group/choose'] as const

interface Wishes {
  chat: Chat
  /** Returns whether the user may send messages now. */
  canSend: () => boolean
  /** Returns false if the user must first add a phone number. A dialog then offers to do this. */
  mobileInter: () => boolean
  onSent: () => void
}

/** Sends pictures, videos, voice messages, stickers, cards and locations to a chat. Texts are sent by `ChatRoom`. */
export function useSending({ chat, canSend, mobileInter, onSent }: Wishes) {
  const store = useChatStore()

  function send<Type extends MsgType>(message: NewMessage<Type>) {
    if (!canSend()) return
    store.sendMessage(chat, message)
    onSent()
  }

  async function sendImg() {
    const picked = (await chooseImage({ count: 1 }))?.tempFilePaths[0]
    if (!picked) return
    const localUrl = await formatHEIC(picked)
    const { width, height } = await getImageInfo({ src: localUrl })
    send({ msgType: msgTypes.IMG, content: '[图片]', extras: { imgUrl: '', width, height }, localUrl })
  }

  async function sendVideo() {
    const { tempFilePath: localUrl, width, height, duration, size } = await chooseVideo({ camera: 'front' })
    if (duration >= longestVideo + 1) return toast(`视频最长${longestVideo}秒，请换一个`)
    send({ msgType: msgTypes.VIDEO, content: '[视频]', extras: { videoUrl: '', thumb: '', width, height, duration, size }, localUrl })
  }

  function sendVoice(localUrl: string, duration: number) {
    send({ msgType: msgTypes.AUDIO, content: '[语音]', extras: { voiceUrl: '', duration }, localUrl })
  }

  function sendFace(face: UserFace) {
    if (mobileInter()) send({ msgType: msgTypes.FACE, content: '[表情]', extras: { ...face } })
  }

  function sendUserCard() {
    openPage(userPicker)?.on('choose', ({ userId: id, userName: name, avatarUrl: avatar, bgImg, dynamicCount, fansCount, profiles }) =>
      send({ msgType: msgTypes.CARD, content: '[个人名片]', extras: { type: ConversationType.Single, id, name, avatar, bgImg, dynamicCount, fansCount, profiles } }),
    )
  }

  function sendGroupCard() {
    openPage(groupPicker)?.on('choose', ({ id, name, avatar, userCount }) =>
      send({ msgType: msgTypes.CARD, content: '[群名片]', extras: { type: ConversationType.Group, id, name, avatar, userCount } }),
    )
  }

  async function sendSeat() {
    const { name, longitude, latitude, address } = await chooseLocation()
    send({ msgType: msgTypes.SEAT, content: '[位置]', extras: { name, longitude, latitude, address } })
  }

  const begin = (work: () => unknown) => async () => {
    if (!canSend() || !mobileInter()) return
    try {
      await work()
    } catch (error) {
      showFailure(error)
    }
  }

  const media: ComposerMenu[] = [
    { label: '图片', icon: PictureIcon, run: begin(sendImg) },
    { label: '视频', icon: CameraIcon, run: begin(sendVideo) },
  ]
  const cards: ComposerMenu[] = [
    { label: '名片', icon: PersonIcon, run: begin(sendUserCard) },
    { label: '群名片', icon: GroupIcon, run: begin(sendGroupCard) },
    { label: '位置', icon: PlaceIcon, run: begin(sendSeat) },
  ]
  return { media, cards, sendVoice, sendFace }
}
