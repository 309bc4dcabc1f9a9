import type { CodeReply } from '@/api/user'

/** Throws an error if a call about a verification code was refused. For these calls, the server reports a refusal only in `status`. */
export function accepted(reply: CodeReply, refusal: string): CodeReply {
  if (!reply.status) throw new Error(reply.message || refusal)
  return reply
}
