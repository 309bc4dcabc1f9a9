import { ConversationType } from '@/api/conversationType'

/** The kind of a chat, as an address carries it. */
export const readType = (type: string) => (Number(type) === ConversationType.Group ? ConversationType.Group : ConversationType.Single)
