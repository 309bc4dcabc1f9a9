import type { SentMessage } from '../../../src/api/imMessage.ts'
import type { SentLog } from '../../../src/api/session.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { historyOf } from '../../records/chats.ts'
import { kinds, messageOf, receiversOf, removeMessage, sentOf } from '../../records/messages.ts'
import { authorOf } from '../../records/users.ts'
import { chatOf } from './imSession.ts'

export default {
  search(call): SentLog[] {
    const { input } = call
    const [keyword, msgType] = [input.text('keyword').trim().toLowerCase(), input.text('msgType')]
    const found = [...historyOf(chatOf(call, 'toBizId', 'toBizType'), input.number('startTime'), input.number('endTime') || Infinity)].filter(
      (message) => wordsOf(message).toLowerCase().includes(keyword) && ['', String(message.msgType)].includes(msgType),
    )
    return page(input.text('order') === 'asc' ? found.reverse() : found, input).map(sentOf).map(({ id, from, msgType: type, content, extras, createTime }) => {
      const { userId, userName, avatarUrl } = authorOf(from)
      return { id, userId, userName, avatarUrl, msgType: type, content, extras: JSON.stringify(extras), createTime }
    })
  },

  /** Deletes a message: for everybody if the user wrote it, otherwise only for the user. */
  del({ input, userId }): void {
    const message = messageOf(input.text('messageId'))
    if (!message) return
    refuseUnless(receiversOf(message).includes(userId), '只能删除自己聊天中的消息')
    removeMessage(message.id, message.from === userId ? undefined : userId)
  },
} satisfies Family

/** Returns the text that `search` looks through. The text of an announcement is in `extras`, not in `content`. */
function wordsOf({ msgType, content, extras }: Readonly<SentMessage>): string {
  return msgType === kinds.notice && 'content' in extras && typeof extras.content === 'string' ? `${content}\n${extras.content}` : content
}
