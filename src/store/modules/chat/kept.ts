import type { ImMessage } from '@/api/imMessage'
import type { ChatDraft, Conversation } from '@/IM/Conversation'
import { get, set } from '@/platform/storage'

/** The data of a user's chats that is stored on the phone. Each field is stored under its own key: the field's name, "_" and the user's id. */
interface Kept {
  conversations: Record<string, Conversation>
  /** The latest messages of the stored chats, by the chat's id. */
  message_pools: Record<string, ImMessage[]>
  chat_draft: Record<string, ChatDraft | undefined>
  /** The messages that aren't sent yet or have failed. */
  chat_unsent: { id: string; message: ImMessage }[]
}

export function readKept<Name extends keyof Kept>(name: Name, userId: string): Kept[Name] | undefined {
  return get<Kept[Name]>(`${name}_${userId}`)
}

/** Stores a value, or does nothing if `userId` is empty. */
export function keep<Name extends keyof Kept>(name: Name, userId: string, value: Kept[Name]): void {
  if (userId) void set(`${name}_${userId}`, value)
}
