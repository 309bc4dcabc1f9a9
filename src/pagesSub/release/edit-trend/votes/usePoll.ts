import { reactive, shallowRef } from 'vue'
import type { VoteInfo } from '@/api/vote'
import { showModal } from '@/platform/dialogs'
import { openLayer } from '@/platform/layers'
import VoteEdit from './VoteEdit.vue'
import VoteTypePicker from './VoteTypePicker.vue'

export type Poll = Pick<VoteInfo, 'type' | 'title' | 'options'> & Partial<VoteInfo>

/** The poll in the form that edits a post. The user can add, edit and remove the poll. */
export function usePoll(tipOf: () => string) {
  const current = shallowRef<Poll>()
  let loaded: Poll | undefined

  function load(poll?: VoteInfo | null) {
    current.value = loaded = poll ?? undefined
  }

  /** Opens the sheet to edit the poll, or to add one if the post has none. */
  async function edit() {
    const old = current.value
    const type = old?.type ?? (await openLayer<VoteInfo['type']>(VoteTypePicker))
    if (!type) return
    const written = await openLayer<Pick<VoteInfo, 'title' | 'options'>>(VoteEdit, { type, poll: old, tip: tipOf() })
    if (written) current.value = { ...old, type, ...written }
  }

  async function remove() {
    if (await showModal({ content: '确认删除投票？', hasCancel: true })) current.value = undefined
  }

  /** Returns the poll, with a number that tells the server what the user has done with it. Without a poll, returns only the number. */
  const toSend = () => ({ ...current.value, operationType: operationOf(loaded, current.value) })

  return reactive({ current, load, edit, remove, toSend })
}

/** Returns what the user has done with the poll: 0 nothing, 1 added, 2 changed, 3 removed. */
export function operationOf(loaded?: Poll, saved?: Poll): number {
  if (!loaded || !saved) return saved ? 1 : loaded ? 3 : 0
  return wordsOf(loaded) === wordsOf(saved) ? 0 : 2
}

const wordsOf = ({ type, title, options }: Poll) => JSON.stringify([type, title, ...options.map(({ content }) => content)].map(String))
