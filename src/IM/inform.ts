import { msgTypes } from '@/api/imMessage'

export interface Person {
  userId: string
  userName?: string
}
/** A text, a person, or several people, whose names are joined. */
type Part = string | Person | readonly Person[]

/** Returns a message about an event in a group: `informOf(me, '邀请', friends, '加入了群聊')`. The names in it can be tapped. */
export function informOf(...parts: Part[]) {
  const say = (name: (person: Person) => string) =>
    parts.map((part) => (typeof part === 'string' ? part : [part].flat().map(name).join('、'))).join('')
  return {
    msgType: msgTypes.INFORM,
    content: say(({ userName = '' }) => userName),
    extras: { rich: say(({ userId, userName = '' }) => `<span user="${userId}">${userName}</span>`) },
  }
}
