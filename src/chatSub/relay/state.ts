import { shallowReactive } from 'vue'
import { ConversationType } from '@/api/conversationType'
import type { UserGroup } from '@/api/group'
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

const nothing: ChatShare = { msgType: 0, content: '', extras: {} }

/** What is forwarded, to whom, and with which words: one record for all pages on which chats are chosen. */
export const state = shallowReactive<{ choose: readonly RelayTarget[]; msg: ChatShare; content: string; opener?: Opener }>({ choose: [], msg: nothing, content: '' })

/** `opener` hears how it went. */
export function begin(msg = nothing, opener?: Opener): void {
  Object.assign(state, { msg, opener, choose: [], content: '' })
}

/** Tells these pages how the sending went. */
export const event = createEmitter<{ over: ChatShare }>()

export const isChosen = ({ id }: RelayTarget) => state.choose.some((chosen) => chosen.id === id)

export function addChoose(target: RelayTarget): void {
  if (state.choose.length >= maxLimit) return toast(`最多只能选择${maxLimit}个聊天`)
  // By the time it is sent the group's size is known.
  if (target.type === ConversationType.Group) groupDB.get(target.id)
  state.choose = [...state.choose, target]
}

export function removeChoose({ id }: RelayTarget): void {
  state.choose = state.choose.filter((chosen) => chosen.id !== id)
}

export function pickItem(target: RelayTarget): void {
  if (isChosen(target)) removeChoose(target)
  else addChoose(target)
}

export function groupTarget({ id, name, avatar, userCount: count }: UserGroup): RelayTarget {
  return { id, type: ConversationType.Group, avatar, name, count }
}
