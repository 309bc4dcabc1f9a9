import type { BannerInfo, HomeMenu } from '../../src/api/home.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'

export const homeBanners: BannerInfo[] = [
  banner('banner-winter', activity('本月寿星线上派对')),
  banner('banner-groups', '/chatSub/group/square'),
  banner('banner-news', '/pagesSub/notice/notice'),
  banner('banner-walk', activity('周六早上一起遛狗')),
  banner('banner-food', '/pages/trends/index/index'),
]

export const creatorBanners: BannerInfo[] = [banner('banner-creator', article('用手机拍好毛孩子：蹲下来，等一等'))]

export const mallMenus: HomeMenu[] = [
  { name: '主粮', imageUrl: picture('still-kibble-square').mediaUrl },
  { name: '玩具', imageUrl: picture('still-toys-square').mediaUrl },
  { name: '美容', imageUrl: picture('still-grooming-square').mediaUrl },
  { name: '出行', imageUrl: picture('still-travel-square').mediaUrl },
]

function banner(name: string, href: string): BannerInfo {
  return { imageUrl: picture(name).mediaUrl, href, hrefType: 0 }
}

function article(title: string): string {
  return `/pages/home/article/index?id=${idOf('article', title)}`
}

function activity(title: string): string {
  return `/pages/theme/act-detail?id=${idOf('activity', title)}`
}
