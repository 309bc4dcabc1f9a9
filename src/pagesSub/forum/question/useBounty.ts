import type { QuestionInfo } from '@/api/questionSquare'
import type { Loaded } from '@/composables/useRecord'
import { openLayer } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { locked } from '@/utils/locked'
import { isRefusal } from '@/utils/reasonOf'
import { addBounty } from './api'
import BountySheet from './BountySheet.vue'

/** Lets the asker put more cans on a question. */
export function useBounty(id: string, question: Loaded<QuestionInfo>) {
  const user = useUserStore()
  /** The balance before a raise that went unanswered: it may have been booked. */
  let before: number | undefined

  const raise = locked(async (bounty: number) => {
    if (!(await wasBooked())) await send(bounty)
    toast('提高悬赏成功')
  })

  async function send(bounty: number) {
    const { canNumber: balance = 0 } = user.userInfo
    try {
      await addBounty({ id, bounty })
      user.setCanNumber(balance - bounty)
    } catch (error) {
      if (isRefusal(error)) throw error
      before = balance
      if (!(await wasBooked())) throw error
    }
  }

  /** Nothing is booked twice: the server tells how things stand before anything more is sent. */
  async function wasBooked(): Promise<boolean> {
    if (before === undefined) return false
    await Promise.all([question.load(), user.fetchUserInfo()])
    const isLess = (user.userInfo.canNumber ?? 0) < before
    before = undefined
    return isLess
  }

  return () => openLayer(BountySheet, { raise })
}
