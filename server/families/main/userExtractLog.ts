import type { UserExtractLog } from '../../../src/api/wallet.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { billOf, moneyLinesOf, moveMoney } from '../../records/wallet.ts'

const least = 200
const [alipay, transfer] = [1, 2] as const

/** Handles the requests about withdrawals from the wallet. */
export default {
  extract({ input, userId }): void {
    const cents = input.cents('money', '金额')
    refuseUnless(cents >= least, '最低2元起提')
    refuseUnless(input.text('cardUserName').trim(), '持卡人姓名不能为空')
    refuseUnless(input.text('cardNum').trim(), '卡号不能为空')
    refuseUnless(input.number('extractForm') === alipay, '暂不支持该提现方式')
    moveMoney(userId, -cents, transfer, '提现到支付宝')
  },

  list({ input, userId }): UserExtractLog[] {
    const paidOut = moneyLinesOf(userId).filter(({ type, cents }) => type === transfer && cents < 0)
    return page(paidOut.reverse(), input).map(billOf)
  },
} satisfies Family
