import type { ExchangeGoodsLog } from '../../../src/api/exchange.ts'
import { meant, page, type Family } from '../../family.ts'
import { exchanges, exchangesBy, type Exchange } from '../../records/exchanges.ts'
import { timeText } from '../../times.ts'

export default {
  myList: ({ input, userId }): ExchangeGoodsLog[] => page(exchangesBy(userId).toReversed(), input).map(logOf),
  byIdInfo: ({ input, userId }): ExchangeGoodsLog => logOf(meant(exchanges.get(input.text('id')), (exchange) => exchange.userId === userId, '该兑换记录不存在')),
} satisfies Family

function logOf(exchange: Readonly<Exchange>): ExchangeGoodsLog {
  return { ...exchange, createDate: timeText(exchange.createDate) }
}
