/** The two kinds of chat, as messages (`chatType`), conversations and addresses name them. */
export const ConversationType = { Group: 1, Single: 2 } as const
export type ConversationType = (typeof ConversationType)[keyof typeof ConversationType]

/** The server's words for them. */
export type BizType = '群' | '用户'

export const type2Biz = (type: ConversationType): BizType => (type === ConversationType.Group ? '群' : '用户')
export const biz2Type = (word: BizType): ConversationType => (word === '群' ? ConversationType.Group : ConversationType.Single)
