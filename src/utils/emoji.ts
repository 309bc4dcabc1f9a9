export interface Mention {
  userId: string
  userName: string
}

/**
 * One part of a stored text. In the texts of posts and comments, a mention is stored as "<u>Amy</u>" and an emoji as "<e>微笑</e>". A separate
 * list contains the ids of the mentioned users, in the order of the mentions.
 */
export type ContentTag =
  | { tag: 'txt'; content: string }
  | { tag: 'user'; content: string; userId: string; userName: string }
  | { tag: 'emoji'; content: ''; name: string; src: string }

/** The names of the emoji, in the order in which the app offers them. The picture files are numbered in the same order. */
const names = (
  '龇牙 调皮 流汗 偷笑 再见 敲打 擦汗 流泪 大哭 嘘 酷 抓狂 委屈 可爱 色 害羞 得意 吐 微笑 怒 尴尬 惊恐 冷汗 白眼 傲慢 难过 惊讶 疑问 困 ' +
  '么么哒 憨笑 衰 撇嘴 阴险 奋斗 发呆 右哼哼 坏笑 鄙视 晕 大兵 可怜 饥饿 咒骂 折磨 抠鼻 鼓掌 糗大了 左哼哼 打哈欠 快哭了 吓 闭嘴 猪头 玫瑰 ' +
  '便便 炸弹 菜刀 爱心 示爱 抱抱 强 弱 握手 胜利 抱拳 凋谢 蛋糕 西瓜 啤酒 勾引 OK 爱你 咖啡 月亮 差劲 拳头 心碎了 太阳 皮球 篮球 NO 跳跳 ' +
  '转圈 跳绳 激动 街舞 献吻 左太极 右太极 猫咪 红双喜 鞭炮 红灯笼 麻将 麦克风 礼品袋 信封 彩带 蜡烛 爆筋 棒棒糖 奶瓶 面条 香蕉 飞机 多云 ' +
  '下雨 钞票 熊猫 灯泡 闹钟 雨伞 彩球 钻戒 纸巾'
).split(' ')

export const emojiName = names.map((name) => `[${name}]`)
export const emojiMap: Record<string, string> = Object.fromEntries(emojiName.map((name, index) => [name, `${index}.svg`]))

export const pictureOf = (name: string) => `/static/emoji/${emojiMap[`[${name}]`]}`

export function makeEmojiList(): { name: string; url: string }[] {
  return names.map((name) => ({ name: `[${name}]`, url: pictureOf(name) }))
}

const storedEmoji = new RegExp(`<e>(${names.join('|')})</e>`, 'g')
const bracketedEmoji = new RegExp(`\\[(${names.join('|')})\\]`, 'g')

/** Splits a text into plain text and emoji such as "<e>微笑</e>". */
export const splitEmoji = (text: string) => split(text, storedEmoji, toEmoji)
/** Splits a text into plain text and emoji such as "[微笑]". */
export const emoji2tag = (text: string) => split(text, bracketedEmoji, toEmoji)

/** Splits a text into plain text and mentions. "<u>Amy</u>" is only a mention if Amy is in the list. */
export function splitUser(text = '', mention: Mention[] = []): ContentTag[] {
  return splitNames(text, mention, (anyName) => `<u>(${anyName})</u>`)
}

/** Splits a stored text into plain text, mentions and emoji. An emoji inside a mentioned name stays text. */
export function splitContent(text?: string, mention?: Mention[]): ContentTag[] {
  return splitUser(text, mention).flatMap((tag) => (tag.tag === 'txt' ? splitEmoji(tag.content) : tag))
}

/** Splits a text into plain text and mentions. "@Amy" is a mention if Amy is one of the users and a space or the end of the text follows. */
export function mention2tag(text: string, users: Mention[]): ContentTag[] {
  return splitNames(text, users, (anyName) => `@(${anyName})(?: |$)`)
}

/** Joins the parts to a text in the stored format, with "<u>…</u>" for mentions and "<e>…</e>" for emoji. */
export function tag2content(tags: ContentTag[]): string {
  return tags.map(toStored).join('')
}

type ChatNode = { name: 'text'; text: string } | { name: 'img'; src: string }

/** Splits the text of a chat message, where an emoji is stored as "[微笑]". */
export function decodeText(text: string): ChatNode[] {
  return emoji2tag(text).map((tag) => (tag.tag === 'emoji' ? { name: 'img', src: tag.src } : { name: 'text', text: tag.content }))
}

/** A pattern that never matches. */
const nothing = '(?!)'

function splitNames(text: string, users: Mention[], patternOf: (anyName: string) => string): ContentTag[] {
  const known = users.filter(({ userName }) => userName)
  const anyName = known.map(({ userName }) => userName.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')).join('|') || nothing
  const timesSeen = new Map<string, number>()
  return split(text, new RegExp(patternOf(anyName), 'g'), (userName) => {
    // If two users have the same name, the first mention means the first user, and the second mention means the second user.
    const namesakes = known.filter((user) => user.userName === userName)
    const seen = timesSeen.get(userName) ?? 0
    timesSeen.set(userName, seen + 1)
    const userId = (namesakes[seen] ?? namesakes[0])?.userId ?? ''
    return { tag: 'user', content: userName, userId, userName }
  })
}

/** Splits a text at each match of the pattern. The pattern's first capture group must be the name of the emoji or the user. */
function split(text: string, pattern: RegExp, toTag: (name: string) => ContentTag): ContentTag[] {
  const tags: ContentTag[] = []
  let end = 0
  for (const token of text.matchAll(pattern)) {
    tags.push({ tag: 'txt', content: text.slice(end, token.index) }, toTag(token[1] ?? ''))
    end = token.index + token[0].length
  }
  tags.push({ tag: 'txt', content: text.slice(end) })
  return tags.filter(({ tag, content }) => tag !== 'txt' || content)
}

function toEmoji(name: string): ContentTag {
  return { tag: 'emoji', content: '', name, src: pictureOf(name) }
}

function toStored(tag: ContentTag): string {
  if (tag.tag === 'user') return `<u>${tag.userName}</u>`
  return tag.tag === 'emoji' ? `<e>${tag.name}</e>` : tag.content
}
