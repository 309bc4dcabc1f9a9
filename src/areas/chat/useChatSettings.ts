import { computed, watch } from 'vue'
import { type2Biz } from '@/api/conversationType'
import { chatSwitches, clearHistory } from '@/api/session'
import { useAction } from '@/composables/useAction'
import { useSwitch } from '@/composables/useSwitch'
import { showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { useChatStore } from '@/store/modules/chat'
import type { Chat } from '@/store/modules/chat/conversations'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'

/** A row with a switch on the settings page of a chat. `set` saves the new state. */
export interface ChatSwitch {
  label: string
  note?: string
  isOn: () => boolean
  set: (isOn: boolean) => Promise<unknown>
}

/**
 * Sets whether a chat is muted (`isMute`) or pinned (`isTop`). If the server has no record of the chat yet, the chat store sends the
 * setting later.
 */
export async function switchChat({ id, type }: Chat, field: keyof typeof chatSwitches, isOn: boolean) {
  const store = useChatStore()
  const sidOf = () => store.conversationMap.get(id)?.sid
  if (!sidOf()) await store.fetchConversation({ id, type }).catch(() => {})
  const sid = sidOf()
  if (sid) await chatSwitches[field]({ id: sid, status: isOn })
  store.setConversation({ id, type, [field]: isOn })
}

/** For the settings pages of chats: the switches to mute and pin the chat, and a function that clears its messages. */
export function useChatSettings(chat: Chat) {
  const store = useChatStore()
  const conversation = computed(() => store.conversationMap.get(chat.id))
  watch(() => useUserStore().userId, () => void (conversation.value ?? store.fetchConversation(chat).catch(() => {})), { immediate: true })

  const switchOf = (label: string, field: keyof typeof chatSwitches): ChatSwitch => ({
    label,
    isOn: () => conversation.value?.[field] ?? false,
    set: (isOn) => switchChat(chat, field, isOn),
  })
  const mute = switchOf('消息免打扰', 'isMute')
  const pin = switchOf('置顶聊天', 'isTop')
  const switching = useSwitch<ChatSwitch>((row) => row.set(!row.isOn()))

  const clearing = useAction()
  async function clear(question: string) {
    if (!(await showModal({ content: question, canDismiss: true, isDangerous: true }))) return
    const isDone = await clearing.run(async () => {
      store.removeHistory(chat, await clearHistory(chat.id, type2Biz(chat.type)))
      await delay(500)
    })
    if (isDone) toast('操作成功')
  }

  return { conversation, mute, pin, switching, clear }
}
