import type { Family } from '../../family.ts'

export default {
  /** The app can't see where somebody has shared the wheel, so nothing is paid for it. */
  isLotteryShare: (): boolean => false,
} satisfies Family
