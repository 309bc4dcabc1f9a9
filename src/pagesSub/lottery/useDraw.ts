import { ref, watch, type ShallowRef } from 'vue'
import { draw, getPrizePool, tooFewCans, type LuckPrize } from '@/api/lottery'
import { tellElsewhere } from '@/composables/leavePage'
import { isMetNow } from '@/composables/isMetNow'
import { useAction } from '@/composables/useAction'
import { useRecord } from '@/composables/useRecord'
import { showModal } from '@/platform/dialogs'
import { openLayer } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { onUnload, usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'
import { isRefusal } from '@/utils/reasonOf'
import PrizeDialog from './PrizeDialog.vue'

interface Board {
  run: () => void
  stop: (index: number) => unknown
  fail: () => void
}

const fastest = 80

/** Lets the user draw a prize. A light moves around the prize wheel until the server has responded, then stops at the prize. */
export function useDraw(board: Readonly<ShallowRef<Board | null>>) {
  const page = usePage()
  const user = useUserStore()
  const action = useAction()

  /**
   * The prizes and the number of the user's free draws. Both are loaded again after each draw, together with the user's balance of cans:
   * the server may have booked a draw even if its response was lost.
   */
  const pool = useRecord(async () => {
    const [found] = await Promise.all([getPrizePool(), user.isLogin && user.fetchUserInfo()])
    return found
  })
  // `pool` contains the user's free draws. So it is cleared as soon as the user logs out or another user logs in.
  watch(() => user.userId, () => (pool.value = undefined), { flush: 'sync' })
  /** Resolves when the page closes. The prize is then announced without waiting for the wheel. */
  const closed = new Promise<void>((resolve) => onUnload(resolve))

  const interval = ref(fastest)
  let tellStop = () => {}

  async function start() {
    user.loginGuard()
    await action.run(async () => {
      if (pool.hasFailed) await pool.load()
      if (pool.hasFailed || !pool.value) throw new Error(pool.reason || '加载失败，请稍后再试')
      const { freeNum, price, prizeList } = pool.value
      const mayDraw = () => freeNum > 0 || (user.userInfo.canNumber ?? 0) >= price
      if (!(await isMetNow(mayDraw, () => toast('罐头不足')))) return
      try {
        await turn(prizeList)
      } catch (error) {
        if (!isRefusal(error, tooFewCans)) throw error
        await showModal({ content: '您的罐头不足，请赚取后抽奖', confirmText: '我知道了', hasCancel: false })
      } finally {
        board.value?.fail()
        await pool.load()
      }
    }, { failure: '没有收到抽奖结果' })
  }

  async function turn(prizes: readonly LuckPrize[]) {
    interval.value = fastest
    board.value?.run()
    const { id } = await draw()
    const prize = prizes.find((each) => each.id === id)
    if (!prize) throw new Error('未找到的奖品')
    if (page.isSeen) await Promise.race([land(prizes.indexOf(prize)), closed])
    if (page.isSeen) await openLayer(PrizeDialog, { prize })
    else tellElsewhere(`抽中了${prize.name}`)
  }

  async function land(place: number) {
    for (let slower = 0; slower < 4; slower++) {
      interval.value *= 1.5
      await delay(1000)
    }
    await new Promise<void>((resolve) => {
      tellStop = resolve
      board.value?.stop(place)
    })
    await delay(300)
  }

  return { pool, action, interval, start, onStop: () => tellStop() }
}
