import { locked } from '@/utils/locked'
import { change, post } from './mallAjax'
import { pick } from './records'

export interface ShopInfo {
  id: string
  shopName: string
  shopLogo: string
  intro: string
  tel: string
  province: string
  city: string
  area: string
  /** The code of the district in which the shop is. */
  pcaCode: string
  shopAddress: string
  shopLng: number
  shopLat: number
  /** -1 under review, 1 open, 2 rejected. */
  shopStatus: number
  failMessage: string
  score: number
  logisticsScore: number
  serviceScore: number
  starCount: number
  createDate: string
  /** Pictures for the review of the shop. `type` 5 is the business licence. Buyers get an empty list. */
  shopPhotosList: { mediaUrl: string; type: number }[]
}

/** The fields that the page of a shop shows before the shop is loaded. */
export type ShopCard = Pick<ShopInfo, 'shopName' | 'shopLogo'>

export const blankShop = { starCount: 0, shopPhotosList: [{ type: Number }] }

/** Returns a shop as buyers see it. */
export const fetchShopInfo = (id: string) => post<ShopInfo>('/shopInfo/getPortalShopInfo', { id }, blankShop)
/** Returns the user's own shop, with its business licence and the reason if the shop was rejected. */
export const fetchEditInfo = (id: string) => post<ShopInfo>('/shopInfo/getUpdateDetail', { id }, blankShop)

/** The form for a new or changed shop. Its pictures are called `imgUrlList`, but `shopPhotosList` in the server's responses. */
type ShopForm = Pick<
  ShopInfo,
  'shopLogo' | 'shopName' | 'tel' | 'province' | 'city' | 'area' | 'shopAddress' | 'pcaCode' | 'shopLng' | 'shopLat'
> & { imgUrlList: ShopInfo['shopPhotosList'] }

const asked = ['shopLogo', 'shopName', 'tel', 'province', 'city', 'area', 'shopAddress', 'pcaCode', 'shopLng', 'shopLat', 'imgUrlList'] as const

export const applyShop = locked((form: ShopForm) => change<ShopInfo>('/shopInfo/applyShop', pick(form, ...asked), blankShop))
export const modifyShopInfo = locked((form: ShopForm & Pick<ShopInfo, 'id' | 'intro'>) =>
  change('/shopInfo/update', pick(form, 'id', 'intro', ...asked)),
)
