import { createEmitter } from '@/platform/emitter'

/** What the pages of a group tell each other; `gid` is the group's id. */
export const event = createEmitter<{
  member_added: { gid: string }
  member_removed: { gid: string }
  notice_added: void
  notice_changed: void
  /** The notice's id. */
  notice_removed: string
  admin_added: void
  admin_removed: void
}>()
