import type { ImMessage } from '@/api/imMessage'
import type { ChatDraft, Conversation } from '@/IM/Conversation'
import { get, set } from '@/platform/storage'

/** What the phone keeps of a person's chats: each under a key of its own that ends with their id. */
interface Kept {
  conversations: Record<string, Conversation>
  /** The latest messages of a chat, the oldest first. */
  message_pools: Record<string, ImMessage[]>
  chat_draft: Record<string, ChatDraft | undefined>
  /** What waits to be sent, or has failed, in the order in which it was written. */
  chat_unsent: { id: string; message: ImMessage }[]
}

export function readKept<Name extends keyof Kept>(name: Name, userId: string): Kept[Name] | undefined {
  return get<Kept[Name]>(`${name}_${userId}`)
}

/** Without a user nothing is stored. */
export function keep<Name extends keyof Kept>(name: Name, userId: string, value: Kept[Name]): void {
  if (userId) void set(`${name}_${userId}`, value)
}
