import type { ProductCard } from '@/api/goods'
import { splitInColumns } from '@/components/feed/columns'

/** Estimates the height of a card, in percent of its width: the square picture, and 16 for each line of the name. */
export const getHeight = ({ name }: Pick<ProductCard, 'name'>) => 100 + 16 * Math.ceil(name.length / 10)

/** Splits goods into a left and a right column of similar heights. */
export const flow = <Card extends Pick<ProductCard, 'name'>>(list: readonly Card[]) => splitInColumns(list, getHeight)
