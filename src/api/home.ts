import { post, rows } from './mainAjax'
import type { Flag, Link, Paging } from './records'

export interface BannerInfo extends Link {
  imageUrl: string
}

export interface HomeMenu extends BannerInfo {
  name: string
  /** Set if the entry is only for logged-in users. */
  isAuth?: Flag
}

/** `type` is 1 for the home feed and 2 for the mall. */
export const getBanner = ({ pageNo = 1, pageSize = 100, type = 1 }: Paging & { type?: number } = {}) =>
  rows<BannerInfo>('/bannerInfo/list', { pageNo, pageSize, businessType: type }, { href: '' })
export const getCreatorBanner = () => rows<BannerInfo>('/bannerInfo/creatorList', undefined, { href: '' })
export const getMenus = (businessType = 1) => rows<HomeMenu>('/homeMenu/list', { businessType }, { href: '' })
export const homeTopicGroups = () => post('/topicGroup/homeList')
