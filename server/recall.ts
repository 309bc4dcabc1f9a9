import type { FastifyInstance, FastifyRequest } from 'fastify'
import { deliver } from './delivery.ts'
import { inputOf, readJson } from './family.ts'
import { canManage, groups } from './records/groups.ts'
import { kinds, isRemoved, messageOf, receiversOf, removeMessage } from './records/messages.ts'
import { userOfToken } from './records/sessions.ts'
import { commands } from './socket.ts'
import { change, newGuid } from './tables.ts'

const codes = { done: 10000, refused: 10020 } as const

/** The chat server's own call: unsigned, and answered without the envelope of the APIs. The chat hears of it by a message. */
export function serveRecall(app: FastifyInstance): void {
  app.post('/api/custom/message/recall', ({ headers, body }: FastifyRequest<{ Body: string }>) => {
    const userId = userOfToken(String(headers.token ?? ''))
    const isDone = Boolean(userId) && change(() => recall(userId ?? '', inputOf(readJson(body)).text('recallId')))
    return isDone ? { command: 0, code: codes.done, msg: '' } : { command: 0, code: codes.refused, msg: '不能撤回这条消息' }
  })
}

/** One's own messages while one is in the chat, and in a group those of others for who runs it. */
function recall(userId: string, recallId: string): boolean {
  const message = messageOf(recallId)
  if (!message) return false
  // Asked for again after a lost answer: the chat has heard of it.
  if (isRemoved(recallId)) return true
  const { from, to, groupId, chatType } = message
  const group = groups.get(groupId ?? '')
  if (!receiversOf(message).includes(userId) || (from !== userId && !(group && canManage(group, userId)))) return false
  removeMessage(recallId)
  const target = groupId ? { groupId } : { to }
  deliver({ id: newGuid(), from: userId, ...target, cmd: commands.message, chatType, msgType: kinds.recall, content: '撤回了一条消息', extras: { recallId } })
  return true
}
