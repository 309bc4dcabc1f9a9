import type { dictateTypes, RelayItem } from '../../../src/api/imMessage.ts'
import { serviceId } from '../../../src/config.ts'
import { Refusal, refuseUnless, type Family, type Input } from '../../family.ts'
import { blockOf } from '../../records/blocks.ts'
import { deliver, tellEverybody, type NewMessage } from '../../delivery.ts'
import { informOf } from '../../inform.ts'
import { missedCalls, noteRecord, noteSignal } from '../../records/channels.ts'
import { nameOf, readChat } from '../../records/chats.ts'
import { followOf } from '../../records/follows.ts'
import { canManage, groups, ruleOf } from '../../records/groups.ts'
import { kinds, messageOf, writtenIn } from '../../records/messages.ts'
import { users } from '../../records/users.ts'
import { commands } from '../../socket.ts'

const signals = { call: 100, rejectCall: 101, busy: 102, readConv: 200 } satisfies Partial<typeof dictateTypes>
const isCall = (kind: number): boolean => kind >= 100 && kind < 200
/** True if a phone rejects a call or is busy. The caller receives these signals even after blocking the other user. */
const isAnswer = (kind: number): boolean => kind === signals.rejectCall || kind === signals.busy
/** The maximum number of text messages, and of unanswered calls per day, to a user who neither follows the sender nor has replied. */
const mostUnanswered = 3

export default {
  'message/send'({ input, userId }): void {
    const message = readMessage(input, userId)
    if (input.number('cmd') === commands.signal) return signal(message, input.number('createTime'))
    send(message)
  },

  /** Forwards a message to one or more chats. If one chat refuses the message, no chat receives it. */
  relay({ input, userId }): void {
    const items = input.records('relayList')
    for (const item of items) {
      const target = item.text('toBizType') satisfies string as RelayItem['toBizType']
      const id = item.text('toBizId')
      const address = target === '群' ? { chatType: 1, groupId: id, to: undefined } as const : { chatType: 2, groupId: undefined, to: id } as const
      try {
        send({ ...readMessage(input, userId), ...address, id: item.text('msgId'), readBody: { readCount: 0, unreadCount: 1 } })
      } catch (cause) {
        // With several chats, the error message starts with the name of the chat that refuses the message.
        if (items.length < 2 || !(cause instanceof Refusal)) throw cause
        throw new Refusal(`${nameOf({ userId, id, type: target })}：${cause.message}`, cause.code)
      }
    }
  },
} satisfies Family

function readMessage(input: Input, from: string): NewMessage {
  const isGroup = input.number('chatType') === 1
  return {
    id: input.text('id'),
    from,
    ...(isGroup ? { groupId: input.text('groupId') } : { to: input.text('to') }),
    cmd: commands.message,
    chatType: isGroup ? 1 : 2,
    msgType: input.number('msgType') as NewMessage['msgType'],
    content: input.text('content'),
    extras: input.passedOn('extras') ?? {},
    readBody: input.passedOn('readBody') && { readCount: 0, unreadCount: 1 },
  }
}

/** Sends a message. If the app gets no response, it sends the message again. So a message that is already stored counts as sent. */
function send(message: NewMessage): void {
  const { id, from, to, groupId, msgType } = message
  // The id can't contain a space: some records have an id that consists of this id, a space and a user's id.
  refuseUnless(/^\S+$/.test(id), '消息编号有误')
  // A message of the type `recall` makes phones delete another message, so only the server may send it.
  refuseUnless(msgType !== kinds.recall, '不能发送这种消息')
  const known = messageOf(id)
  if (known) return refuseUnless(known.from === from, '消息编号有误')
  if (groupId) refuseInGroup(groupId, from, msgType)
  else refuseToUser(message)
  // After a call, the caller's app sends a message about the call. `refuseToUser` doesn't limit the number of these messages, but this line
  // does: a stranger receives only one of them for each call.
  if (to && msgType === kinds.call && isStranger(from, to) && !noteRecord(from, to)) return
  if (msgType !== kinds.inform) return deliver({ ...message, extras: withoutAll(message) })
  const told = informOf(message)
  if (told) deliver({ ...message, ...told })
}

/** Removes the mention of all members, unless the author is the owner or an administrator of the group. */
function withoutAll({ groupId = '', from, extras }: NewMessage): object {
  const group = groups.get(groupId)
  if (!('at' in extras) || typeof extras.at !== 'string' || (group && canManage(group, from))) return extras
  return { ...extras, at: extras.at.split(',').filter((id) => id !== 'all').join(',') }
}

function signal(message: NewMessage, createTime: number): void {
  const { extras, from, to = '', groupId } = message
  /** The kind of signal, such as 100 for a new call. The app sends it in the field `msgType`. */
  const kind: number = message.msgType
  if (groupId) refuseInGroup(groupId, from)
  else if (isCall(kind) && !isAnswer(kind) && blockOf(to, from)) refuseWith('10022', '对方已屏蔽你的消息')
  if (kind === signals.call && isStranger(from, to) && missedCalls(from, to) >= mostUnanswered) refuseWith('10029', '消息发送过于频繁')
  // Between two users, a call signal is only passed on if it belongs to a known call.
  if (!groupId && isCall(kind) && !noteSignal(message)) return
  if (kind === signals.readConv && from === to && 'id' in extras && 'type' in extras) {
    readChat({ userId: from, id: String(extras.id), type: extras.type === 1 ? '群' : '用户' })
  }
  tellEverybody(message, commands.signal, { ...message, cmd: commands.signal, createTime, readBody: undefined })
}

/**
 * Refuses a user who may not write in the group. Only the owner and administrators can send announcements. Muted members can still send the
 * message that somebody has joined or left (`inform`).
 */
function refuseInGroup(id: string, userId: string, kind?: number): void {
  const group = groups.get(id) ?? refuseWith('10025', '不存在的聊天群')
  if (group.isDelete === '1') refuseWith('10024', '聊天群已解散')
  if (ruleOf(group, userId) < 0) refuseWith('10026', '您已不在该聊天群中')
  if (canManage(group, userId) || kind === kinds.inform) return
  refuseUnless(kind !== kinds.notice, '只有群主和管理员可以发布公告')
  if (group.isSilent === '1') refuseWith('10027', '管理员已开启群禁言')
  if (group.mutedIds.includes(userId)) refuseWith('10028', '您已被禁言')
}

function refuseToUser({ from, to = '', msgType }: NewMessage): void {
  refuseUnless(users.get(to), '该用户不存在')
  if (blockOf(to, from)) refuseWith('10022', '对方已屏蔽你的消息')
  if (!isStranger(from, to) || msgType === kinds.call) return
  const texts = writtenIn({ userId: from, id: to, type: '用户' }).filter((written) => written.msgType === kinds.text)
  if (msgType !== kinds.text || texts.length >= mostUnanswered) refuseWith('10023', '对方未关注或回复你之前，最多只能发送3条文字消息')
}

/**
 * Returns true if `other` neither follows the user nor has replied to them. Always returns false if one of the two is the customer
 * service, or if both are the same user.
 */
function isStranger(userId: string, other: string): boolean {
  if ([userId, other].includes(serviceId) || followOf(other, userId) || userId === other) return false
  return !writtenIn({ userId, id: other, type: '用户' }).some(({ from }) => from === other)
}

function refuseWith(code: string, text: string): never {
  throw new Refusal(text, code)
}
