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
let doubt: { purse: Purse; call: string; before: number; left: number; token: string } | undefined
const lock = createLock()

/**
 * Books once what costs cans, or money from another purse, and one thing at a time: `send` gets what is `told` to the server.
 * Where no answer came, the server may have booked it all the same: the balance is read again before anything more is sent, and
 * tells. Gives the answer, or nothing when this very call was booked so.
 */
export function useSpending(purse: Purse = cans()) {
  async function wasBooked(call: string): Promise<boolean> {
    if (doubt?.token !== currentToken()) doubt = undefined
    if (!doubt) return false
    const tried = doubt
    await tried.purse.read()
    doubt = undefined
    const found = tried.purse.balance()
    if (found === tried.before) return false
    if (found === tried.left && tried.purse === purse && tried.call === call) return true
    // It was something else, or something has come or gone meanwhile.
    throw new Error('上一笔可能已经成功，请先查看记录')
  }

  return locked(async <Told extends object, Reply>(cost: number, send: (told: Told) => Promise<Reply>, told: Told): Promise<Reply | undefined> => {
    const call = JSON.stringify(told)
    if (await wasBooked(call)) return
    // What came or went since it was last read would pass for this call, or hide it.
    await purse.read()
    const before = purse.balance() ?? 0
    const [left, token] = [before - cost, currentToken()]
    try {
      const reply = await send(told)
      purse.setBalance(left)
      return reply
    } catch (error) {
      // What is free leaves no trace in the balance.
      if (cost && !isRefusal(error)) doubt = { purse, call, before, left, token }
      if (!(await wasBooked(call))) throw error
    }
  }, lock)
}

function cans(): Purse {
  const user = useUserStore()
  return { balance: () => user.userInfo.canNumber, setBalance: user.setCanNumber, read: user.fetchUserInfo }
}
