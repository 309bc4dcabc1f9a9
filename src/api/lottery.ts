import { change, post } from './mainAjax'

export interface PrizePool {
  /** The number of free draws left. */
  freeNum: number
  /** The price of a draw when no free draws are left, in grams of cans. */
  price: number
  /** Eight prizes, clockwise from the upper left corner. */
  prizeList: LuckPrize[]
}

export interface LuckPrize {
  id: string
  name: string
  url: string
}

/** The error code if the user has too few cans for a draw. */
export const tooFewCans = '300010'

export const getPrizePool = () => post<PrizePool>('/pointsLuckProbability/prizePool', {}, { price: Number, prizeList: [{ name: '' }] })
/** Draws a prize and returns its id. The server uses free draws first. */
export const draw = () => change<Pick<LuckPrize, 'id'>>('/pointsLuckProbability/luckDraw')
/** Returns whether the user can still earn free draws by sharing the lottery. */
export const isLotteryShare = () => post<boolean>('/pointsLuckUser/isLotteryShare')
