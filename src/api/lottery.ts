import { change, post } from './mainAjax'

export interface PrizePool {
  /** Draws that cost nothing. */
  freeNum: number
  /** Of any other draw, in grams of cans. */
  price: number
  /** Eight, clockwise from the upper left corner. */
  prizeList: LuckPrize[]
}

export interface LuckPrize {
  id: string
  name: string
  url: string
}

/** Of a draw that the user's cans can't pay. */
export const tooFewCans = '300010'

export const getPrizePool = () => post<PrizePool>('/pointsLuckProbability/prizePool', {}, { price: Number, prizeList: [{ name: '' }] })
/** The server takes a free draw where there is one, and names the prize. */
export const draw = () => change<Pick<LuckPrize, 'id'>>('/pointsLuckProbability/luckDraw')
/** Whether sharing the wheel would still earn draws. */
export const isLotteryShare = () => post<boolean>('/pointsLuckUser/isLotteryShare')
