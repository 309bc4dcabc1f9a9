import type { NewMessage } from './delivery.ts'
import { refuseUnless } from './family.ts'
import { enteredAt } from './records/chats.ts'
import { canManage, groups, type Group } from './records/groups.ts'
import { kinds, writtenIn } from './records/messages.ts'
import { authorOf } from './records/users.ts'

const person = /<span user="([^"]+)">(?:(?!<span ).)*?<\/span>/
/** Splits the text of an event message. The first, third, fifth … part are words, the parts between them are the ids of the named people. */
const partsOf = (extras: object): string[] => ('rich' in extras && typeof extras.rich === 'string' ? extras.rich.split(person).map((part) => part.trim()) : [])
/** Returns the last person in an event message and the words after the name. Messages in which both are equal report the same event. */
const eventOf = (extras: object): string => partsOf(extras).slice(-2).join(' ')

/** How long after joining a group a new member can be announced in the chat, in milliseconds. */
const news = 10 * 60_000

/** Returns true if `people` isn't empty, names nobody twice, and all of them have joined the group recently. */
const haveCome = ({ id, userIds }: Readonly<Group>, people: string[]) =>
  people.length > 0 && new Set(people).size === people.length && people.every((userId) => userIds.includes(userId) && enteredAt(userId, id) > Date.now() - news)

/** The text of each allowed event message, without the names in it, and a function that checks whether `teller` may send it. */
const sentences = new Map<string, (group: Readonly<Group>, teller: string, named: string[]) => boolean>([
  ['加入了群聊', (group, _teller, joined) => haveCome(group, joined)],
  ['邀请 加入了群聊', (group, _teller, [, ...joined]) => haveCome(group, joined)],
  ['退出了群聊', (_group, teller, leavers) => leavers.join() === teller],
  ['将 移出了群聊', (group, teller, [remover]) => remover === teller && canManage(group, teller)],
  ['解散了群聊', (group, teller, [owner]) => owner === teller && group.userId === teller],
])

/**
 * Checks an event message in a group chat, such as "somebody has joined", and fills in the names. Returns undefined for a repeated message,
 * so that muted members can't flood the chat with them.
 */
export function informOf({ from, groupId = '', extras }: NewMessage): Pick<NewMessage, 'content' | 'extras'> | undefined {
  const parts = partsOf(extras)
  const isId = (place: number) => place % 2 === 1
  const named = parts.filter((_part, place) => isId(place))
  const words = parts.filter((part, place) => !isId(place) && part !== '、').join(' ').trim()
  const group = groups.get(groupId)
  refuseUnless(group && named.length && sentences.get(words)?.(group, from, named), '不能发送这种消息')
  const write = (name: (id: string) => string) => parts.map((part, place) => (isId(place) ? name(part) : part)).join('')
  const nameOf = (id: string) => authorOf(id).userName
  const since = enteredAt(named.at(-1) ?? '', groupId)
  const isKnown = writtenIn({ userId: from, id: groupId, type: '群' }).some(
    (told) => told.createTime > since && told.msgType === kinds.inform && eventOf(told.extras) === eventOf(extras),
  )
  return isKnown ? undefined : { content: write(nameOf), extras: { rich: write((id) => `<span user="${id}">${nameOf(id)}</span>`) } }
}
