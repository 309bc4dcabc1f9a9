import type { Family } from '../../family.ts'

export default {
  /** Returns false: in this backend, users can't earn free draws by sharing the lottery. */
  isLotteryShare: (): boolean => false,
} satisfies Family
