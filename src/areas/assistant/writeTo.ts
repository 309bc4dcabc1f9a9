import type { StreamPiece } from '@/api/aiReply'

/** Lets a text grow with the answer that comes in. */
export const writeTo = (message: { content: string }) => ({ fullContent }: StreamPiece) => {
  if (fullContent) message.content = fullContent
}
