import type { StreamPiece } from '@/api/aiReply'

/** Returns a listener for the pieces of an answer. The listener writes all text that was received so far into the message. */
export const writeTo = (message: { content: string }) => ({ fullContent }: StreamPiece) => {
  if (fullContent) message.content = fullContent
}
