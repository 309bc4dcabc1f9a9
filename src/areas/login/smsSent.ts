import type { CodeReply } from '@/api/user'
import { toast } from '@/platform/notices'
import { isRefusal } from '@/utils/reasonOf'
import { accepted } from './accepted'

/** Waits for the response to a request for an SMS code. A lost response isn't an error, because the SMS may still arrive. */
export async function smsSent(request: Promise<CodeReply>): Promise<CodeReply> {
  const isOnline = navigator.onLine
  const reply = await request.catch((error: unknown): CodeReply => {
    if (isRefusal(error) || !isOnline) throw error
    toast('没有收到回应，验证码可能已发送')
    return { status: true, message: '' }
  })
  return accepted(reply, '发送失败')
}
