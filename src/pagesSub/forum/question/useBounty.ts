import type { QuestionInfo } from '@/api/questionSquare'
import type { Loaded } from '@/composables/useRecord'
import { openLayer } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { locked } from '@/utils/locked'
import { isRefusal } from '@/utils/reasonOf'
import { addBounty, getDetailById } from './api'
import BountySheet from './BountySheet.vue'

/** Lets the asker put more cans on a question. */
export function useBounty(id: string, question: Loaded<QuestionInfo>) {
  const user = useUserStore()
  /** What was on the question before the latest raise; its card may be older. */
  let worth = 0
  /** That raise went unanswered: it may have been booked. */
  let isUncertain = false

  const raise = locked(async (bounty: number) => {
    if (!(await wasBooked())) await send(bounty)
    toast('提高悬赏成功')
    void question.load()
  })

  async function send(bounty: number) {
    const { canNumber: balance = 0 } = user.userInfo
    worth = Math.max(worth, question.value?.bounty ?? 0)
    try {
      await addBounty({ id, bounty })
      worth += bounty
      user.setCanNumber(balance - bounty)
    } catch (error) {
      isUncertain = !isRefusal(error)
      if (!(await wasBooked())) throw error
    }
  }

  /** Nothing is booked twice: the server tells how things stand before anything more is sent. */
  async function wasBooked(): Promise<boolean> {
    if (!isUncertain) return false
    const [{ bounty }] = await Promise.all([getDetailById(id, { mustBeNew: true }), user.fetchUserInfo()])
    isUncertain = false
    Object.assign(question.value ?? {}, { bounty })
    return bounty > worth
  }

  return () => openLayer(BountySheet, { raise })
}
