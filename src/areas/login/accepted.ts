import type { CodeReply } from '@/api/user'

/** Throws an error if the server has refused the request. It reports this in `status`, and not with an error code as usual. */
export function accepted(reply: CodeReply, refusal: string): CodeReply {
  if (!reply.status) throw new Error(reply.message || refusal)
  return reply
}
