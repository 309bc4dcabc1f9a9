import type { ProductCard } from '@/api/goods'
import { inColumns } from '@/components/columns'

/** About how high a card is, if it were 100 wide: its square picture and the lines of its name. */
export const getHeight = ({ name }: Pick<ProductCard, 'name'>) => 100 + 16 * Math.ceil(name.length / 10)

/** The goods of the left and of the right column. */
export function flow<Card extends Pick<ProductCard, 'name'>>(list: readonly Card[]): [Card[], Card[]] {
  const { places } = inColumns(list, getHeight)
  const column = (isRight: boolean) => places.filter((place) => place.isRight === isRight).map(({ card }) => card)
  return [column(false), column(true)]
}
