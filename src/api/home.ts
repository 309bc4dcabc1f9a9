import { post, rows } from './mainAjax'
import type { Flag, Link, Paging } from './records'

export interface BannerInfo extends Link {
  imageUrl: string
}

export interface HomeMenu extends BannerInfo {
  name: string
  /** Set if only logged-in users can open this menu item. */
  isAuth?: Flag
}

/** Returns the banners of the home feed (`type` 1) or of the mall (2). */
export const getBanner = ({ pageNo = 1, pageSize = 100, type = 1 }: Paging & { type?: number } = {}) =>
  rows<BannerInfo>('/bannerInfo/list', { pageNo, pageSize, businessType: type }, { href: '' })
export const getCreatorBanner = () => rows<BannerInfo>('/bannerInfo/creatorList', undefined, { href: '' })
export const getMenus = (businessType = 1) => rows<HomeMenu>('/homeMenu/list', { businessType }, { href: '' })
export const homeTopicGroups = () => post('/topicGroup/homeList')
