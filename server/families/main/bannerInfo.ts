import type { BannerInfo } from '../../../src/api/home.ts'
import type { Family } from '../../family.ts'
import { creatorBanners, homeBanners } from '../../seed/banners.ts'

export default {
  /** Business type 1 is the home page. */
  list: ({ input }): BannerInfo[] => (input.number('businessType', 1) === 1 ? homeBanners : []),
  creatorList: (): BannerInfo[] => creatorBanners,
} satisfies Family
