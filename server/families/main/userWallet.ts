import type { UserWallet } from '../../../src/api/wallet.ts'
import { refuse, refuseUnless, type Family } from '../../family.ts'
import type { Bill } from '../../records/payments.ts'
import { moneyOf, moveMoney } from '../../records/wallet.ts'
import { newGuid, table } from '../../tables.ts'

/** A payment into the wallet that the user hasn't made yet. A request with the secret confirms the payment. */
interface Recharge {
  secret: string
  userId: string
  cents: number
}

const recharges = table<Recharge>('recharge', ({ secret }) => secret)
const least = 10

export default {
  getUserInfo: ({ userId }): UserWallet => ({ catMoney: moneyOf(userId) / 100 }),

  recharge({ input, userId, host }): Bill {
    const cents = input.cents('money', '金额')
    refuseUnless(cents >= least, '最少充值金额为0.1元')
    const { secret } = recharges.put({ secret: newGuid(), userId, cents })
    return { subject: '余额充值', amount: cents / 100, notifyUrl: `${host}/api/main/userWallet/notify?secret=${secret}` }
  },

  /** The payment sheet sends this request when the user has paid. */
  notify({ input }): 'success' {
    const { secret, userId, cents } = recharges.get(input.text('secret')) ?? refuse('该付款已失效')
    recharges.remove(secret)
    moveMoney(userId, cents, 6, '余额充值')
    return 'success'
  },
} satisfies Family
