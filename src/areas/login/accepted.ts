import type { CodeReply } from '@/api/user'

/** Throws an error if the server has refused a request about a verification code. The server reports this only in the field `status`. */
export function accepted(reply: CodeReply, refusal: string): CodeReply {
  if (!reply.status) throw new Error(reply.message || refusal)
  return reply
}
