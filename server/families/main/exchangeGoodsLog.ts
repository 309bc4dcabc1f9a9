import type { ExchangeGoodsLog } from '../../../src/api/exchange.ts'
import { meant, page, type Family } from '../../family.ts'
import { exchanges, exchangesBy, type Exchange } from '../../records/exchanges.ts'
import { now, timeText } from '../../times.ts'

export default {
  myList: ({ input, userId }): ExchangeGoodsLog[] => page(exchangesBy(userId).toReversed(), input).map(logOf),
  byIdInfo: ({ input, userId }): ExchangeGoodsLog => logOf(meant(exchanges.get(input.text('id')), (exchange) => exchange.userId === userId, '该兑换记录不存在')),
} satisfies Family

/** The time from the order until its parcel is sent, in seconds. The app promises users that it takes at most two days. */
const packing = 24 * 3600

function logOf({ createDate, ...exchange }: Readonly<Exchange>): ExchangeGoodsLog {
  const parcel = now() >= createDate + packing ? { logistics: '顺丰速运', logisticsNum: `SF10${createDate}` } : {}
  return { ...parcel, ...exchange, createDate: timeText(createDate) }
}
