import { statSync } from 'node:fs'
import type { GroupCard, MessageExtras, SentMessage, UserCard } from '../../src/api/imMessage.ts'
import { serviceId } from '../../src/config.ts'
import { changeChat } from '../records/chats.ts'
import { faces } from '../records/faces.ts'
import { followOf, follows } from '../records/follows.ts'
import { groupRowOf, groups } from '../records/groups.ts'
import { messages, reads, receiversOf, removeMessage, sideOf, type Side } from '../records/messages.ts'
import { postInfoOf, postsOf } from '../records/posts.ts'
import { newUser, userOf, users } from '../records/users.ts'
import { clip, picture, type ClipName } from './album.ts'
import { between, chance, day, present, recently, shuffled } from './chance.ts'
import { chats, questions, talks, type Line, type Piece } from './chats.ts'
import { idOf, userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'
import { people } from './people.ts'
import { places } from './places.ts'

const hour = 3600_000

/** The length of each clip in seconds. */
const lengths: Record<ClipName, number> = { wand: 4, run: 4, tank: 6, snow: 5, pond: 6, munch: 5, dance: 4, rain: 5, float: 6, wheel: 3 }

type Content = { [Type in keyof MessageExtras]: { msgType: Type; content: string; extras: MessageExtras[Type] } }[keyof MessageExtras]

/** Creates the chats between users, in groups and with the customer service. */
export function seedChats(): void {
  users.put({ ...newUser({ userName: 'Lumeko客服', avatarUrl: picture('buding-avatar-2').mediaUrl }), userId: serviceId, approve: 1, profiles: '周一到周日，九点到二十一点' })
  for (const { between: where, lines } of talks) {
    if (typeof where === 'string') bringIn(where, lines.map(([who]) => userIdOf(who)))
    else befriend(where)
  }
  const written = [...talks.flatMap(({ between: where, ago, unread, lines }) => talk(where, present * 1000 - ago * hour, lines, unread)), ...askService(), ...smallTalk()]
  const inOrder = written.sort((one, other) => one.message.createTime - other.message.createTime)
  inOrder.forEach(({ message, isRead }, place) => {
    // Adds some milliseconds, because no two messages may have the same time.
    const kept = messages.put({ ...message, createTime: Math.floor(message.createTime) + place })
    for (const userId of receiversOf(kept)) {
      changeChat(sideOf(kept, userId), isRead || userId === kept.from ? { readTime: kept.createTime } : {})
      if (isRead && kept.readBody && userId !== kept.from) reads.put({ id: `${kept.id} ${userId}`, messageId: kept.id })
    }
    if (kept.msgType === 9 && 'recallId' in kept.extras) removeMessage(kept.extras.recallId)
  })
  for (const { between: where, pinnedBy, mutedBy } of talks) {
    const inGroup = (who: Name): Side => ({ userId: userIdOf(who), id: idOf('userGroup', String(where)), type: '群' })
    if (pinnedBy) changeChat(inGroup(pinnedBy), { isTop: '1' })
    if (mutedBy) changeChat(inGroup(mutedBy), { isDisturb: '1' })
  }
  for (const name of ['buding-carton', 'buding-sofa-loaf', 'tangyuan-tower-curled']) {
    const { mediaUrl, width, height } = picture(name)
    faces.put({ id: idOf('face', name), userId: userIdOf('linxia'), imgUrl: mediaUrl, imgWidth: width, imgHeight: height, sortNo: 1 })
  }
}

function bringIn(groupName: string, speakers: string[]): void {
  const group = groups.get(idOf('userGroup', groupName))
  if (group) groups.put({ ...group, userIds: [...new Set([...group.userIds, ...speakers])] })
}

/** Makes two people follow each other. */
function befriend([one, other]: [Name, Name]): void {
  for (const [userId, toId] of [[userIdOf(one), userIdOf(other)], [userIdOf(other), userIdOf(one)]] as const) {
    if (!followOf(userId, toId)) follows.put({ id: idOf('follow', `${userId} ${toId}`), userId, toId, toType: 1, createDate: present - 200 * day })
  }
}

interface Written {
  message: SentMessage
  isRead: boolean
}

/** Returns the messages of one conversation. `end` is the time of the last message, in milliseconds. */
function talk(where: [Name, Name] | string, end: number, lines: Line[], unread = 0): Written[] {
  let time = end
  const placed = lines.toReversed().map((line, place) => {
    const written = { message: write(where, line, time, lines.length - place), isRead: place >= unread }
    time -= between(15, 400) * 1000
    return written
  })
  return placed.reverse()
}

function write(where: [Name, Name] | string, [who, what]: Line, createTime: number, place: number): SentMessage {
  const from = userIdOf(who)
  const content = contentOf(what, who, typeof where === 'string')
  const target = typeof where === 'string' ? { groupId: idOf('userGroup', where) } : { to: userIdOf(where[0] === who ? where[1] : where[0]) }
  const id = idOf('message', `${String(where)} ${place} ${content.content}`)
  const others = receiversOf({ from, ...target }).length - 1
  const readBody = content.msgType === 13 ? undefined : { readCount: 0, unreadCount: others }
  return { id, from, ...target, cmd: 11, chatType: typeof where === 'string' ? 1 : 2, ...content, readBody, createTime }
}

function contentOf(what: string | Piece, who: Name, isGroup: boolean): Content {
  if (typeof what === 'string') return { msgType: 0, content: what, extras: isGroup ? { at: mentioned(what) } : {} }
  if ('picture' in what) {
    const { mediaUrl: imgUrl, width, height } = picture(what.picture)
    return { msgType: 1, content: '[图片]', extras: { imgUrl, width, height } }
  }
  if ('voice' in what) return { msgType: 2, content: '[语音]', extras: { voiceUrl: clip(what.voice).mediaUrl, duration: lengths[what.voice] * 1000 } }
  if ('clip' in what) {
    const { mediaUrl: videoUrl, smallUrl: thumb, width, height } = clip(what.clip)
    const { size } = statSync(new URL(`../world/clips/${what.clip}.mp4`, import.meta.url))
    return { msgType: 3, content: '[视频]', extras: { videoUrl, thumb, width, height, duration: lengths[what.clip], size } }
  }
  if ('call' in what) {
    const { call, seconds = 0, says = call === 'voice' ? '[语音通话]' : '[视频通话]' } = what
    return { msgType: 5, content: says, extras: { type: call, duration: seconds } }
  }
  if ('place' in what) {
    const [longitude = 0, latitude = 0] = places[what.place]
    return { msgType: 6, content: '[位置]', extras: { name: what.name, address: what.address, longitude, latitude } }
  }
  if ('face' in what) {
    const { mediaUrl: imgUrl, width: imgWidth, height: imgHeight } = picture(what.face)
    return { msgType: 8, content: '[表情]', extras: { id: idOf('face', what.face), imgUrl, imgWidth, imgHeight } }
  }
  if ('recalled' in what) return { msgType: 9, content: '撤回了一条消息', extras: { recallId: idOf('message', `recalled by ${who}`) } }
  if ('notice' in what) return { msgType: 10, content: '[群公告]', extras: { id: idOf('groupNotice', what.notice), title: '', content: what.notice } }
  if ('card' in what) return { msgType: 11, content: '[个人名片]', extras: userCard(what.card) }
  if ('groupCard' in what) return { msgType: 11, content: '[群名片]', extras: groupCard(what.groupCard) }
  if ('inform' in what) {
    const named = (put: (name: Name) => string) => what.inform.replace(/\{(\w+)\}/g, (_all, name: string) => put(name as Name))
    return { msgType: 13, content: named((name) => people[name].name), extras: { rich: named((name) => `<span user="${userIdOf(name)}">${people[name].name}</span>`) } }
  }
  return { msgType: 14, content: '[动态]', extras: noteOf(what.post) }
}

/** Returns the ids of the mentioned users, separated by commas, or "all" for "@所有人". */
function mentioned(text: string): string {
  if (text.includes('@所有人')) return 'all'
  return names.filter((name) => text.includes(`@${people[name].name}`)).map(userIdOf).join(',')
}

function userCard(name: Name): UserCard {
  const { userId, userName, avatarUrl, bgImg, profiles } = userOf(userIdOf(name))
  return { type: 2, id: userId, avatar: avatarUrl, name: userName, bgImg, profiles, dynamicCount: postsOf(userId).length, fansCount: 0 }
}

function groupCard(name: string): GroupCard {
  const group = groups.get(idOf('userGroup', name))
  if (!group) throw new Error(`There is no group "${name}"`)
  return { type: 1, ...groupRowOf(group) }
}

function noteOf(author: Name): MessageExtras[14] {
  const [post] = postsOf(userIdOf(author))
  if (!post) throw new Error(`${author} has no posts`)
  const { dynamicId: id, coverImage, content, userId, userName, avatarUrl, type } = postInfoOf(post)
  return { id, coverImage, content, mention: post.mention, mediaType: String(type), userId, userName, avatarUrl }
}

function askService(): Written[] {
  return questions.flatMap(([who, asked, answer], index) => {
    const time = present * 1000 - (index + 1) * 30 * hour
    const common = { cmd: 11, chatType: 2, msgType: 0, extras: {}, readBody: { readCount: 0, unreadCount: 1 } } as const
    const userId = userIdOf(who)
    return [
      { message: { ...common, id: idOf('message', asked), from: userId, to: serviceId, content: asked, createTime: time }, isRead: true },
      { message: { ...common, id: idOf('message', answer), from: serviceId, to: userId, content: answer, createTime: time + 90_000 }, isRead: true },
    ]
  })
}

/** Returns short recent conversations between users who follow each other, except for pairs of users whose conversation is in `talks`. */
function smallTalk(): Written[] {
  const known = new Set(talks.map(({ between: where }) => String(where)))
  return names.flatMap((one, index) => {
    const friends = names.slice(index + 1).filter((other) => !known.has(String([one, other])) && followOf(userIdOf(one), userIdOf(other)) && followOf(userIdOf(other), userIdOf(one)))
    return shuffled(friends).slice(0, 6).flatMap((other) => {
      const texts = chats[between(0, chats.length - 1)] ?? []
      const lines = texts.map((text, place): Line => [place % 2 ? other : one, text])
      return talk([one, other], recently(20) * 1000, lines, chance() > 0.85 ? 1 : 0)
    })
  })
}
