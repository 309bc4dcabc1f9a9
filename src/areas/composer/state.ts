import { shallowReactive } from 'vue'

/** A group chat as a post names it. */
export interface LinkedGroup {
  id: string
  name: string
  userCount: number
}

/** What the pages around one post share while it is written: the group chat that it is linked to. */
export const state = shallowReactive<{ group: LinkedGroup | null }>({ group: null })

export function resetState(): void {
  state.group = null
}
