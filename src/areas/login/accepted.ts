import type { CodeReply } from '@/api/user'

/** Verification calls succeed even when they refuse; from here on a refusal is a failure. */
export function accepted(reply: CodeReply, refusal: string): CodeReply {
  if (!reply.status) throw new Error(reply.message || refusal)
  return reply
}
