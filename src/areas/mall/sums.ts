import type { CartLine } from '@/store/modules/cart'
import { toCents } from '@/utils/money'

type Line = Pick<CartLine, 'productId' | 'price' | 'quantity' | 'postage' | 'noPostage'>

const sum = (amounts: readonly number[]) => amounts.reduce((all, each) => all + each, 0)
const goodsOf = ({ price, quantity }: Pick<Line, 'price' | 'quantity'>) => toCents(price) * quantity

/** Returns the total price of the goods in cents, without postage. If the server has sent no quantity for a line, the result is NaN. */
export const costOf = (lines: readonly Pick<Line, 'price' | 'quantity'>[]) => sum(lines.map(goodsOf))
export const piecesOf = (lines: readonly Pick<Line, 'quantity'>[]) => sum(lines.map(({ quantity }) => quantity))

/**
 * Returns the postage in cents. If several lines contain variants of the same goods, only the first of these lines costs postage. A line
 * that costs at least `noPostage` is sent free.
 */
export function postageOf(lines: readonly Line[]): number {
  const first = new Map([...lines].reverse().map((line) => [line.productId, line]))
  return sum([...first.values()].map((line) => (isSentFree(line) ? 0 : toCents(line.postage) * line.quantity)))
}

const isSentFree = (line: Line) => line.noPostage !== undefined && line.noPostage !== null && goodsOf(line) >= toCents(line.noPostage)
