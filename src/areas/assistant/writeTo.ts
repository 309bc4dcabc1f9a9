import type { StreamPiece } from '@/api/aiReply'

/** Returns a listener that is called for each received piece of an answer. It writes the whole text received so far into `message`. */
export const writeTo = (message: { content: string }) => ({ fullContent }: StreamPiece) => {
  if (fullContent) message.content = fullContent
}
