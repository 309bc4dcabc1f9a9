import type { CodeReply } from '@/api/user'

/** Throws an error if the server has refused the request. For these requests, the server can report this in `status`, without an error code. */
export function accepted(reply: CodeReply, refusal: string): CodeReply {
  if (!reply.status) throw new Error(reply.message || refusal)
  return reply
}
