import type { BannerInfo, HomeMenu } from '../../src/api/home.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'

export const homeBanners: BannerInfo[] = [
  banner('banner-winter', activity('本月寿星线上派对')),
  banner('banner-groups', '/chatSub/group/square'),
  banner('banner-forum', '/pagesSub/forum/index'),
  banner('banner-news', '/pagesSub/notice/notice'),
  banner('banner-walk', activity('周六早上一起遛狗')),
  banner('banner-food', '/pages/trends/index/index'),
]

export const creatorBanners: BannerInfo[] = [banner('banner-creator', article('用手机拍好毛孩子：蹲下来，等一等'))]

export const mallMenus: HomeMenu[] = [
  { name: '分类', imageUrl: picture('still-kibble-square').mediaUrl, href: '/pagesSub/mall/sort/sort', hrefType: 0 },
  { name: '优惠券', imageUrl: picture('still-toys-square').mediaUrl, href: '/couponSub/index/index', hrefType: 0, isAuth: 1 },
  { name: '订单', imageUrl: picture('still-grooming-square').mediaUrl, href: '/pagesSub/mall/order/list', hrefType: 0, isAuth: 1 },
  { name: '地址', imageUrl: picture('still-travel-square').mediaUrl, href: '/pagesSub/address/address', hrefType: 0, isAuth: 1 },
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
