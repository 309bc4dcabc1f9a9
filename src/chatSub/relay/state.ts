import { shallowReactive, shallowRef } from 'vue'
import { ConversationType } from '@/api/conversationType'
import type { UserGroup } from '@/api/group'
import { useAction } from '@/composables/useAction'
import type { ChatShare } from '@/composables/useShare'
import { groupDB } from '@/IM/dataCenter'
import { createEmitter, type ChannelEnd } from '@/platform/emitter'
import { toast } from '@/platform/notices'
import type { EventsOf } from '@/platform/pageStack'

/** A chat that the user can select. */
export interface RelayTarget {
  id: string
  type: ConversationType
  avatar: string
  name: string
  /** The number of members of a group. Missing for people, and for groups in the list of recent chats. */
  count?: number
}

export const maxLimit = 9

type Opener = ChannelEnd<EventsOf<'chatSub/relay/index'>>

/** A message to forward (`msg`), the selected chats (`choose`), and a text that the user can add (`content`). */
export interface Forwarding {
  msg: ChatShare
  choose: readonly RelayTarget[]
  content: string
  /** The channel to the page from which the user forwards the message. That page receives the result. */
  opener?: Opener
  /** The action that sends the message. The pages `relay/index` and `relay/group` share it, so that the user can't send the message twice. */
  sending: ReturnType<typeof useAction>
}

const nothing: ChatShare = { msgType: 0, content: '', extras: {} }
const forwardingOf = (msg = nothing, opener?: Opener) => shallowReactive<Forwarding>({ msg, choose: [], content: '', opener, sending: useAction() })

/** The message that the visible page forwards. `useForwarding` sets this state when a page is shown. */
export const state = shallowRef(forwardingOf())

export function begin(msg?: ChatShare, opener?: Opener): Forwarding {
  return (state.value = forwardingOf(msg, opener))
}

/** `over` is emitted after an attempt to send, unless the user can try again. The pages `relay/index` and `relay/group` then close. */
export const event = createEmitter<{ over: Forwarding }>()

export const isChosen = ({ id }: RelayTarget) => state.value.choose.some((chosen) => chosen.id === id)

export function addChoose(target: RelayTarget): void {
  const { choose } = state.value
  if (choose.length >= maxLimit) return toast(`最多只能选择${maxLimit}个聊天`)
  // Starts to load the group, because sending the message needs the number of its members.
  if (target.type === ConversationType.Group) groupDB.get(target.id)
  state.value.choose = [...choose, target]
}

export function removeChoose({ id }: RelayTarget): void {
  state.value.choose = state.value.choose.filter((chosen) => chosen.id !== id)
}

export function pickItem(target: RelayTarget): void {
  if (isChosen(target)) removeChoose(target)
  else addChoose(target)
}

export function groupTarget({ id, name, avatar, userCount: count }: UserGroup): RelayTarget {
  return { id, type: ConversationType.Group, avatar, name, count }
}
