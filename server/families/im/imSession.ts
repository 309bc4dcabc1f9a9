import type { ImSession } from '../../../src/api/session.ts'
import { refuse, refuseUnless, type Call, type Family } from '../../family.ts'
import { changeChat, chatOfSession, clearChat, hideChat, readChat, sessionOf, sessionsOf } from '../../records/chats.ts'
import type { Side } from '../../records/messages.ts'

export default {
  /** Returns the user's chats, the latest first. With a `startTime`, only chats whose `lastMsgDate` is earlier. */
  myList({ input, userId }): ImSession[] {
    const before = input.number('startTime') || Infinity
    return sessionsOf(userId).filter(({ lastMsgDate = 0 }) => lastMsgDate < before).slice(0, input.number('pageSize', 10))
  },

  byUserIdDetail: ({ input, userId }): ImSession | undefined => sessionOf({ userId, id: input.text('id'), type: '用户' }),
  byGroupIdDetail: ({ input, userId }): ImSession | undefined => sessionOf({ userId, id: input.text('id'), type: '群' }),
  byIdDetail: (call): ImSession | undefined => sessionOf(chatOfId(call)),

  openSession: (call): void => readChat(chatOf(call, 'toId', 'toObj')),
  openSessionId: (call): void => readChat(chatOfId(call)),
  byObjDel: (call): void => hideChat(chatOf(call, 'toId', 'toObj')),
  cleanMsg: (call): number => clearChat(chatOf(call, 'toId', 'toObj')),

  top: (call): void => changeChat(chatOfId(call), { isTop: call.input.number('status') ? '1' : '0' }),
  noDisturb: (call): void => changeChat(chatOfId(call), { isDisturb: call.input.number('status') ? '1' : '0' }),

  upUserNote(call): void {
    const remarks = call.input.text('name').trim()
    refuseUnless([...remarks].length <= 24, '备注最多24个字')
    changeChat(chatOf(call, 'toBizId', 'toBizType'), { remarks })
  },
} satisfies Family

function chatOfId({ input, userId }: Call): Side {
  return chatOfSession(input.text('id'), userId) ?? refuse('该会话不存在')
}

/**
 * Returns the chat that a request is about. `id` and `type` are the names of the two request fields that describe the chat, because different
 * requests use different names.
 */
export function chatOf({ input, userId }: Call, id: string, type: string): Side {
  return { userId, id: input.text(id), type: input.text(type) === '群' ? '群' : '用户' }
}
