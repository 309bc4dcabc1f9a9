import { useUserStore } from '@/store/modules/user'
import { currentToken } from '@/utils/ajax'
import { createLock, locked } from '@/utils/locked'
import { isRefusal } from '@/utils/reasonOf'

/** What something is paid from. */
interface Purse {
  /** What is left, as far as this phone knows. */
  balance: () => number | undefined
  setBalance: (left: number) => void
  /** Reads it from the server. */
  read: () => Promise<unknown>
}

/** The latest try that went unanswered, on whatever page, and what is left in its purse if it was booked. */
let doubt: { purse: Purse; before: number; left: number; token: string } | undefined
const lock = createLock()

/**
 * Books once what costs cans, or money from another purse, and one thing at a time. Where no answer came, the server may have
 * booked it all the same: the balance is read again before anything more is sent, and tells. Gives the answer, or nothing when
 * it was booked so.
 */
export function useSpending(purse: Purse = cans()) {
  async function wasBooked(): Promise<boolean> {
    if (doubt?.token !== currentToken()) doubt = undefined
    if (!doubt) return false
    const { purse: doubted, before, left } = doubt
    await doubted.read()
    doubt = undefined
    const found = doubted.balance()
    if (found === before) return false
    if (found === left && doubted === purse) return true
    // Another page has tried it, or something else has come or gone meanwhile.
    throw new Error('上一笔可能已经成功，请先查看记录')
  }

  return locked(async <Reply>(cost: number, send: () => Promise<Reply>): Promise<Reply | undefined> => {
    if (await wasBooked()) return
    if (purse.balance() === undefined) await purse.read()
    const before = purse.balance() ?? 0
    const left = before - cost
    try {
      const reply = await send()
      purse.setBalance(left)
      return reply
    } catch (error) {
      // What is free leaves no trace in the balance.
      if (cost && !isRefusal(error)) doubt = { purse, before, left, token: currentToken() }
      if (!(await wasBooked())) throw error
    }
  }, lock)
}

function cans(): Purse {
  const user = useUserStore()
  return { balance: () => user.userInfo.canNumber, setBalance: user.setCanNumber, read: user.fetchUserInfo }
}
