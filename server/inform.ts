import type { NewMessage } from './delivery.ts'
import { refuseUnless } from './family.ts'
import { canManage, groups, type Group } from './records/groups.ts'
import { authorOf } from './records/users.ts'

const person = /<span user="([^"]+)">[^<]*<\/span>/

/** Each named once: a line of a thousand names would bury the talk. */
const areIn = ({ userIds }: Readonly<Group>, people: string[]) => new Set(people).size === people.length && people.every((id) => userIds.includes(id))

/** What may be told, by the words between the names, and when it may. */
const sentences = new Map<string, (group: Readonly<Group>, teller: string, named: string[]) => boolean>([
  ['加入了群聊', (group, _teller, joined) => areIn(group, joined)],
  ['邀请 加入了群聊', (group, _teller, [, ...joined]) => areIn(group, joined)],
  ['退出了群聊', (_group, teller, [leaver]) => leaver === teller],
  ['将 移出了群聊', (group, teller, [remover]) => remover === teller && canManage(group, teller)],
  ['解散了群聊', (group, teller, [owner]) => owner === teller && group.userId === teller],
])

/**
 * Phones tell a group of its members' coming and going, by a line that stands there in nobody's name. They choose the sentence
 * and the people; the names are written here.
 */
export function informOf({ from, groupId = '', extras }: NewMessage): Pick<NewMessage, 'content' | 'extras'> {
  const parts = 'rich' in extras && typeof extras.rich === 'string' ? extras.rich.split(person) : []
  const isId = (place: number) => place % 2 === 1
  const named = parts.filter((_part, place) => isId(place))
  const words = parts.filter((part, place) => !isId(place) && part !== '、').join(' ').trim()
  const group = groups.get(groupId)
  refuseUnless(group && named.length && sentences.get(words)?.(group, from, named), '不能发送这种消息')
  const write = (name: (id: string) => string) => parts.map((part, place) => (isId(place) ? name(part) : part)).join('')
  const nameOf = (id: string) => authorOf(id).userName
  return { content: write(nameOf), extras: { rich: write((id) => `<span user="${id}">${nameOf(id)}</span>`) } }
}
