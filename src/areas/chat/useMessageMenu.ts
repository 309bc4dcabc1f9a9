import { type2Biz } from '@/api/conversationType'
import { addFace } from '@/api/face'
import type { ImMessage, MsgType } from '@/api/imMessage'
import { useAction } from '@/composables/useAction'
import { forward } from '@/composables/useShare'
import IM, { msgTypes } from '@/IM'
import { chooseAction } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { useChatStore } from '@/store/modules/chat'
import type { Chat } from '@/store/modules/chat/conversations'
import { hasItsFile } from '@/store/modules/chat/uploads'
import { useUserStore } from '@/store/modules/user'
import { copy } from '@/utils/device'

const { TEXT, IMG, VIDEO, FACE, NOTE, RED } = msgTypes
const forwardable: readonly MsgType[] = [IMG, VIDEO, TEXT, FACE, NOTE]

interface Wishes {
  chat: Chat
  /** Returns whether the user manages the group, and so can also recall messages of other members. */
  canManage: () => boolean
  /** Returns false if the user must first add a phone number. A dialog then offers to do this. */
  mobileInter: () => boolean
}

/** The menu for a message in an open chat. It opens after a long press. */
export function useMessageMenu({ chat, canManage, mobileInter }: Wishes) {
  const store = useChatStore()

  const entries: { title: string; fits: (msg: ImMessage) => boolean; run: (msg: ImMessage) => unknown; isDangerous?: boolean }[] = [
    { title: '复制', fits: ({ msgType }) => msgType === TEXT, run: ({ content }) => copy(content) },
    { title: '添加表情', fits: ({ msgType }) => msgType === FACE, run: keepFace },
    { title: '转发', fits: canForward, run: relayMsg },
    { title: '撤回', fits: canRecall, run: recallMsg },
    { title: '删除', fits: ({ status }) => status === 'error', run: store.forget, isDangerous: true },
  ]

  async function menuMsg(msg: ImMessage) {
    const actions = entries.filter(({ fits }) => fits(msg)).map(({ title, isDangerous, run }) => ({ title, isDangerous, run: () => run(msg) }))
    if (actions.length) await chooseAction(actions)
  }

  /** Returns whether a message can be forwarded. A picture or video must be uploaded first, because only its address is forwarded. */
  function canForward(msg: ImMessage) {
    return forwardable.includes(msg.msgType) && msg.status !== 'loading' && hasItsFile(msg)
  }

  /** Returns whether the user can recall a message. This is only possible after the server has received the message. */
  function canRecall({ msgType, from, isPlaced, status }: ImMessage) {
    const isSent = isPlaced && status !== 'error'
    return Boolean(isSent) && msgType !== RED && (from === useUserStore().userId || canManage())
  }

  async function recallMsg({ id }: ImMessage) {
    await useAction().run(() => IM.recall({ msgId: id, to: chat.id, chatType: type2Biz(chat.type) }))
  }

  async function keepFace({ msgType, extras }: ImMessage) {
    if (msgType !== FACE) return
    await useAction().run(async () => {
      const face = await addFace(extras)
      store.setFaces([face, ...store.faces.filter(({ id }) => id !== face.id)])
      toast('添加成功')
    })
  }

  function relayMsg({ msgType, content, extras }: ImMessage) {
    // A forwarded text loses its mentions, because the mentioned users may not be in the other chat.
    if (mobileInter()) forward({ msgType, content, extras: msgType === TEXT ? {} : { ...extras } })
  }

  return { menuMsg }
}
