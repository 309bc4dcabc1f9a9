import type { ExchangeGoods } from '../../../src/api/exchange.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { inCans } from '../../records/cans.ts'
import { exchange, goodsInfoOf, goodsNamed } from '../../records/exchanges.ts'
import { exchangeGoods } from '../../seed/exchange.ts'

export default {
  listV2: ({ input }): ExchangeGoods[] => page(exchangeGoods, input).map(goodsInfoOf),
  byId: ({ input }): ExchangeGoods => goodsNamed(input.text('id')),
  exchangeV2({ input, userId }): string {
    refuseUnless(input.number('payType') === inCans, '该商品只能用罐头兑换')
    return exchange(input.text('id'), userId, input.text('userAddrId')).id
  },
} satisfies Family
