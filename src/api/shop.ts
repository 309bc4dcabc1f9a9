/** A seller's shop. */
export interface ShopInfo {
  id: string
  shopName: string
  shopLogo: string
  intro: string
  tel: string
  province: string
  city: string
  area: string
  /** Code of the district. */
  pcaCode: string
  shopAddress: string
  shopLng: number
  shopLat: number
  /** -1 under review, 2 refused, anything else open. */
  shopStatus: number
  failMessage: string
  score: number
  logisticsScore: number
  serviceScore: number
  starCount: number
  createDate: string
  /** Type 5 is the business licence. */
  shopPhotosList: { mediaUrl: string; type: number }[]
}
