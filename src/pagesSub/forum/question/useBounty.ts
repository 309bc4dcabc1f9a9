import type { QuestionInfo } from '@/api/questionSquare'
import { toCount } from '@/api/records'
import type { Loaded } from '@/composables/useRecord'
import { useSpending } from '@/composables/useSpending'
import { openLayer } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { addBounty, getDetailById } from './api'
import BountySheet from './BountySheet.vue'

/** Returns a function that lets the asker raise the bounty of their question. */
export function useBounty(id: string, question: Loaded<QuestionInfo>) {
  const user = useUserStore()
  /**
   * The question's bounty, which `useSpending` uses as a balance. After a lost response, the bounty shows whether the server has booked the
   * increase.
   */
  let worth: number | undefined
  const spend = useSpending({
    name: `question_${id}`,
    // `useSpending` expects a balance that goes down with each payment. The bounty goes up, so its negative value is used.
    balance: () => worth === undefined ? undefined : -worth,
    setBalance: (left) => (worth = -left),
    read: async () => (worth = toCount((await getDetailById(id, { mustBeNew: true })).bounty)),
  })

  async function raise(bounty: number) {
    await spend(bounty, addBounty, { id, bounty })
    toast('提高悬赏成功')
    void question.load()
    user.reload()
  }

  return () => openLayer(BountySheet, { raise })
}
