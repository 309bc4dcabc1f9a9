import type { Family } from '../../family.ts'

export default {
  /** The app can't check whether a user has really shared the lucky wheel, so there is no reward for it. */
  isLotteryShare: (): boolean => false,
} satisfies Family
