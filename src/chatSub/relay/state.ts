import { shallowReactive, shallowRef } from 'vue'
import { ConversationType } from '@/api/conversationType'
import type { UserGroup } from '@/api/group'
import { useAction } from '@/composables/useAction'
import type { ChatShare } from '@/composables/useShare'
import { groupDB } from '@/IM/dataCenter'
import { createEmitter, type ChannelEnd } from '@/platform/emitter'
import { toast } from '@/platform/notices'
import type { EventsOf } from '@/platform/pageStack'

/** A chat that may get the message. */
export interface RelayTarget {
  id: string
  type: ConversationType
  avatar: string
  name: string
  /** The members of a group, where the list knows how many. */
  count?: number
}

export const maxLimit = 9

type Opener = ChannelEnd<EventsOf<'chatSub/relay/index'>>

/** What is forwarded, to whom, and with which words. */
export interface Forwarding {
  msg: ChatShare
  choose: readonly RelayTarget[]
  content: string
  /** Hears how it went. */
  opener?: Opener
  /** It goes out once, whichever page it is sent from. */
  sending: ReturnType<typeof useAction>
}

const nothing: ChatShare = { msgType: 0, content: '', extras: {} }
const forwardingOf = (msg = nothing, opener?: Opener) => shallowReactive<Forwarding>({ msg, choose: [], content: '', opener, sending: useAction() })

/** One record for all pages on which chats are chosen for the same message. Each keeps its own while another is forwarded above it. */
export const state = shallowRef(forwardingOf())

export function begin(msg?: ChatShare, opener?: Opener): Forwarding {
  return (state.value = forwardingOf(msg, opener))
}

/** Tells its pages that it has gone out, or was refused. */
export const event = createEmitter<{ over: Forwarding }>()

export const isChosen = ({ id }: RelayTarget) => state.value.choose.some((chosen) => chosen.id === id)

export function addChoose(target: RelayTarget): void {
  const { choose } = state.value
  if (choose.length >= maxLimit) return toast(`最多只能选择${maxLimit}个聊天`)
  // By the time it is sent the group's size is known.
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
