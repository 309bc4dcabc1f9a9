import type { StreamPiece } from '@/api/aiReply'

/** Returns a listener for the pieces of an answer. Writes the whole text so far into `message`. Ignores status messages and errors. */
export const writeTo = (message: { content: string }) => ({ fullContent }: StreamPiece) => {
  if (fullContent) message.content = fullContent
}
