import type { Family } from '../../family.ts'

export default {
  /** Returns false: users can't earn free draws by sharing the lottery, because the app can't check whether they have really shared it. */
  isLotteryShare: (): boolean => false,
} satisfies Family
