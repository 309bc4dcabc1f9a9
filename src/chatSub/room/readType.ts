import { ConversationType } from '@/api/conversationType'

/** Reads the type of a chat from a page's address. If the address has no valid type, returns the type of a chat with one person. */
export const readType = (type: string) => (Number(type) === ConversationType.Group ? ConversationType.Group : ConversationType.Single)
