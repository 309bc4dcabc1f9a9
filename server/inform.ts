import type { NewMessage } from './delivery.ts'
import { refuseUnless } from './family.ts'
import { enteredAt } from './records/chats.ts'
import { canManage, groups, type Group } from './records/groups.ts'
import { kinds, writtenIn } from './records/messages.ts'
import { authorOf } from './records/users.ts'

const person = /<span user="([^"]+)">(?:(?!<span ).)*?<\/span>/g
/** Matches the text of an event message in which "@" stands for each name: "@邀请@、@加入了群聊". */
const sentence = /^(?:@(邀请|将))?@(?:、@)*([^@]+)$/

/**
 * Splits an event message. For "Amy邀请Ben、Carl加入了群聊", `host` is the id of Amy, `verb` is "邀请", `people` are the ids of Ben and Carl, and `event` is
 * "加入了群聊". Without a host, `host` and `verb` are empty.
 */
function splitEvent(extras: object) {
  const ids: string[] = []
  const text = 'rich' in extras && typeof extras.rich === 'string' ? extras.rich.replace(person, (_name, id: string) => (ids.push(id), '@')) : ''
  const [, verb = '', event = ''] = sentence.exec(text) ?? []
  const [host = ''] = verb ? ids.splice(0, 1) : []
  return { host, verb, people: ids, event }
}

/** How long after joining a group a new member can be announced in the chat, in milliseconds. */
const news = 10 * 60_000

/** Returns true if `people` isn't empty, names nobody twice, and all of them have joined the group recently. */
const haveCome = ({ id, userIds }: Readonly<Group>, people: string[]) =>
  people.length > 0 && new Set(people).size === people.length && people.every((userId) => userIds.includes(userId) && enteredAt(userId, id) > Date.now() - news)

/** The text of each allowed event message, without the names in it, and a function that checks whether `teller` may send it. */
const sentences = new Map<string, (group: Readonly<Group>, teller: string, people: string[], host: string) => boolean>([
  ['加入了群聊', (group, _teller, joined) => haveCome(group, joined)],
  ['邀请加入了群聊', (group, _teller, joined) => haveCome(group, joined)],
  ['退出了群聊', (_group, teller, leavers) => leavers.join() === teller],
  ['将移出了群聊', (group, teller, _removed, remover) => remover === teller && canManage(group, teller)],
  ['解散了群聊', (group, teller, owners) => owners.join() === teller && group.userId === teller],
])

/**
 * Checks an event message in a group chat, such as "somebody has joined", and fills in the names. Leaves out people for whom the chat already has
 * the same message. Returns undefined if nobody is left, so that muted members can't flood the chat with repeated messages.
 */
export function informOf({ from, groupId = '', extras }: NewMessage): Pick<NewMessage, 'content' | 'extras'> | undefined {
  const { host, verb, people, event } = splitEvent(extras)
  const group = groups.get(groupId)
  refuseUnless(group && sentences.get(verb + event)?.(group, from, people, host), '不能发送这种消息')
  /** The time of the latest message about the same event, by the id of each person in it. */
  const toldAt = new Map<string, number>()
  for (const told of writtenIn({ userId: from, id: groupId, type: '群' })) {
    if (told.msgType !== kinds.inform) continue
    const former = splitEvent(told.extras)
    if (former.event === event) for (const id of former.people) toldAt.set(id, told.createTime)
  }
  const unknown = people.filter((id) => (toldAt.get(id) ?? 0) <= enteredAt(id, groupId))
  if (!unknown.length) return undefined
  const write = (name: (id: string) => string) => (host && name(host) + verb) + unknown.map(name).join('、') + event
  const nameOf = (id: string) => authorOf(id).userName
  return { content: write(nameOf), extras: { rich: write((id) => `<span user="${id}">${nameOf(id)}</span>`) } }
}
