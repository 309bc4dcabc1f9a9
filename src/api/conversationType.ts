/** The two types of chat, as used in messages (`chatType`), conversations and page addresses. */
export const ConversationType = { Group: 1, Single: 2 } as const
export type ConversationType = (typeof ConversationType)[keyof typeof ConversationType]

/** The server's names for the two types. */
export type BizType = '群' | '用户'

export const type2Biz = (type: ConversationType): BizType => (type === ConversationType.Group ? '群' : '用户')
export const biz2Type = (word: BizType): ConversationType => (word === '群' ? ConversationType.Group : ConversationType.Single)
