import { toCount } from '@/api/records'
import type { GoodsForm, ShopProduct, ShopSku } from '@/api/shopGoods'

type Counted = Pick<ShopSku, 'stock' | 'totalSales'>

/**
 * Returns the edited goods without the pieces that were sold meanwhile. `then` contains the goods as they were when the form was loaded, and
 * `now` the goods as they are on the server. `isUnheard` is true if an earlier save got no response.
 */
export function lessSold(goods: GoodsForm, then: ShopProduct, now: ShopProduct, isUnheard = false): GoodsForm {
  const [before, after] = [countsOf(then), countsOf(now)]
  function counted<Row extends Partial<Counted>>(row: Row, key = ''): Row {
    const [was, is] = [before.get(key), after.get(key)]
    return was && is ? { ...row, totalSales: is.totalSales, stock: stockLeft(toCount(row.stock), toCount(was.stock), toCount(is.stock), isUnheard) } : row
  }
  const { status, totalSales } = now
  if (!goods.skuList) return { ...counted(goods), status }
  return { ...goods, status, totalSales, skuList: goods.skuList.map((row) => counted(row, row.groupValId)) }
}

/** Returns the stock and sales of each variant by its `groupValId`. The key '' is for the goods as a whole. */
const countsOf = (goods: ShopProduct) => new Map<string, Counted>([['', goods], ...goods.skuList.map((row) => [row.groupValId, row] as const)])

export function stockLeft(written: number, then: number, now: number, isUnheard = false): number {
  if (written === then) return now
  // An earlier save without a response may have changed the stock on the server.
  const isStored = isUnheard && Math.abs(now - written) < Math.abs(now - then)
  const before = isStored ? written : then
  return Math.max(0, written - Math.max(0, before - now))
}
