import type { ProductCard } from '@/api/goods'
import { splitInColumns } from '@/components/feed/columns'

/** About how high a card is, if it were 100 wide: its square picture and the lines of its name. */
export const getHeight = ({ name }: Pick<ProductCard, 'name'>) => 100 + 16 * Math.ceil(name.length / 10)

/** The goods of the left and of the right column. */
export const flow = <Card extends Pick<ProductCard, 'name'>>(list: readonly Card[]) => splitInColumns(list, getHeight)
