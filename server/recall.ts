import type { FastifyInstance, FastifyRequest } from 'fastify'
import { deliver } from './delivery.ts'
import { inputOf, readJson } from './family.ts'
import { canManage, groups } from './records/groups.ts'
import { kinds, isRemoved, messageOf, receiversOf, removeMessage } from './records/messages.ts'
import { userOfToken } from './records/sessions.ts'
import { commands } from './socket.ts'
import { change, newGuid } from './tables.ts'

const codes = { done: 10000, refused: 10020 } as const

/**
 * Serves the request that recalls a chat message. Unlike most API requests, this request needs no signature, and its response has no
 * `retCode`.
 */
export function serveRecall(app: FastifyInstance): void {
  app.post('/api/custom/message/recall', ({ headers, body }: FastifyRequest<{ Body: string }>) => {
    const userId = userOfToken(String(headers.token ?? ''))
    const isDone = !!userId && change(() => recall(userId, inputOf(readJson(body)).text('recallId')))
    return isDone ? { command: 0, code: codes.done, msg: '' } : { command: 0, code: codes.refused, msg: '不能撤回这条消息' }
  })
}

/**
 * Recalls a message. The user must have sent it, or be the owner or an administrator of the group. Members can also recall their messages in a
 * dissolved group, because the others can still read them there.
 */
function recall(userId: string, recallId: string): boolean {
  const message = messageOf(recallId)
  // If the message about a recall could be recalled, too, muted and blocked users could send any number of these messages.
  if (!message || message.msgType === kinds.recall) return false
  // If the response was lost, the user may try again. The new request succeeds, but the chat gets no second message about the recall.
  if (isRemoved(recallId)) return true
  const { from, to, groupId, chatType } = message
  const group = groups.get(groupId ?? '')
  if (!receiversOf(message).includes(userId) || (from !== userId && !(group && canManage(group, userId)))) return false
  removeMessage(recallId)
  const target = groupId ? { groupId } : { to }
  deliver({ id: newGuid(), from: userId, ...target, cmd: commands.message, chatType, msgType: kinds.recall, content: '撤回了一条消息', extras: { recallId } })
  return true
}
