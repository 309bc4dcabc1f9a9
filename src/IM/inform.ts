import { msgTypes } from '@/api/imMessage'

/** As records name people; who has no name yet is left out of the words. */
export interface Person {
  userId: string
  userName?: string
}
/** Words, a person, or several as a sentence names them. */
type Part = string | Person | readonly Person[]

/** What has happened in a group, as a line of its room, in which each named person can be tapped: `informOf(me, '邀请', friends, '加入了群聊')`. */
export function informOf(...parts: Part[]) {
  const say = (name: (person: Person) => string) =>
    parts.map((part) => (typeof part === 'string' ? part : [part].flat().map(name).join('、'))).join('')
  return {
    msgType: msgTypes.INFORM,
    content: say(({ userName = '' }) => userName),
    extras: { rich: say(({ userId, userName = '' }) => `<span user="${userId}">${userName}</span>`) },
  }
}
