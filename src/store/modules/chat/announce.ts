import type { ImMessage } from '@/api/imMessage'
import type { Conversation } from '@/IM/Conversation'
import { notify } from '@/platform/notifications'
import { getPaused, oncePlay } from '@/player/audio'

/**
 * Plays a sound for a new message, unless another sound is playing. If the app is in the background, also shows a notification. Does nothing
 * for muted chats and the user's own messages.
 */
export function announce({ id, name, remarks, isMute }: Conversation, { content, chatType }: ImMessage, isOwn: boolean): void {
  if (isMute || isOwn) return
  if (getPaused()) oncePlay('/static/voice/news.mp3')
  if (document.hidden) void notify({ title: remarks || name, text: content, payload: { busType: 'IM', cId: id, cType: chatType } })
}
