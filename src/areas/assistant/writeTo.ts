import type { StreamPiece } from '@/api/aiReply'

/** Returns a listener for the pieces of an answer. With each piece, it writes the whole text so far into `message`. */
export const writeTo = (message: { content: string }) => ({ fullContent }: StreamPiece) => {
  if (fullContent) message.content = fullContent
}
