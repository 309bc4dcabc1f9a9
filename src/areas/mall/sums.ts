import type { CartLine } from '@/store/modules/cart'
import { toCents } from '@/utils/money'

type Line = Pick<CartLine, 'productId' | 'price' | 'quantity' | 'postage' | 'noPostage'>

const sum = (amounts: readonly number[]) => amounts.reduce((all, each) => all + each, 0)
const goodsOf = ({ price, quantity }: Pick<Line, 'price' | 'quantity'>) => toCents(price) * quantity

/** What lines of goods cost, in cents, before anything is sent; NaN where a server doesn't say how many pieces they are. */
export const costOf = (lines: readonly Pick<Line, 'price' | 'quantity'>[]) => sum(lines.map(goodsOf))
export const piecesOf = (lines: readonly Pick<Line, 'quantity'>[]) => sum(lines.map(({ quantity }) => quantity))

/** In cents. Only the first line of each goods counts, and nothing from the amount on that the shop sends free. */
export function postageOf(lines: readonly Line[]): number {
  const first = new Map([...lines].reverse().map((line) => [line.productId, line]))
  return sum([...first.values()].map((line) => (isSentFree(line) ? 0 : toCents(line.postage) * line.quantity)))
}

const isSentFree = (line: Line) => line.noPostage !== undefined && line.noPostage !== null && goodsOf(line) >= toCents(line.noPostage)
