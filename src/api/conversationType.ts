/** The two types of chats: a group chat, and a chat with one other user. */
export const ConversationType = { Group: 1, Single: 2 } as const
export type ConversationType = (typeof ConversationType)[keyof typeof ConversationType]

/** The names that some API calls use for the two types of chats. */
export type BizType = '群' | '用户'

export const type2Biz = (type: ConversationType): BizType => (type === ConversationType.Group ? '群' : '用户')
export const biz2Type = (word: BizType): ConversationType => (word === '群' ? ConversationType.Group : ConversationType.Single)
