import type { BannerInfo } from '../../../src/api/home.ts'
import type { Family } from '../../family.ts'
import { creatorBanners, homeBanners, mallBanners } from '../../seed/banners.ts'

export default {
  /** `businessType` 1 is the home page, 2 the mall. */
  list: ({ input }): BannerInfo[] => ({ 1: homeBanners, 2: mallBanners })[input.number('businessType', 1)] ?? [],
  creatorList: (): BannerInfo[] => creatorBanners,
} satisfies Family
