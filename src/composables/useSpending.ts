import { useUserStore } from '@/store/modules/user'
import { isRefusal } from '@/utils/reasonOf'

/** What something is paid from. */
export interface Purse {
  /** What is left, as far as this phone knows. */
  balance: () => number | undefined
  setBalance: (left: number) => void
  /** Reads it from the server. */
  read: () => Promise<unknown>
}

/**
 * Books once what costs cans, or money from another purse. Where no answer came, the server may have booked it all the same:
 * the balance is read again before anything more is sent, and tells. Gives the answer, or nothing when it was booked so.
 */
export function useSpending({ balance, setBalance, read }: Purse = cans()) {
  /** What is left if the try that went unanswered was booked. */
  let suspected: number | undefined

  async function wasBooked(): Promise<boolean> {
    if (suspected === undefined) return false
    await read()
    const isBooked = balance() === suspected
    suspected = undefined
    return isBooked
  }

  return async function spend<Reply>(cost: number, send: () => Promise<Reply>): Promise<Reply | undefined> {
    if (await wasBooked()) return
    if (balance() === undefined) await read()
    const left = (balance() ?? 0) - cost
    try {
      const reply = await send()
      setBalance(left)
      return reply
    } catch (error) {
      // What is free leaves no trace in the balance.
      if (cost && !isRefusal(error)) suspected = left
      if (!(await wasBooked())) throw error
    }
  }
}

function cans(): Purse {
  const user = useUserStore()
  return { balance: () => user.userInfo.canNumber, setBalance: user.setCanNumber, read: user.fetchUserInfo }
}
