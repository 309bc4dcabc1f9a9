import type { BannerInfo, HomeMenu } from '../../src/api/home.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'
import { tabIdOf } from './mall/categories.ts'

export const homeBanners: BannerInfo[] = [
  banner('banner-winter', activity('本月寿星线上派对')),
  banner('banner-groups', '/chatSub/group/square'),
  banner('banner-forum', '/pagesSub/forum/index'),
  banner('banner-news', '/pagesSub/notice/notice'),
  banner('banner-walk', activity('周六早上一起遛狗')),
  banner('banner-food', '/pages/trends/index/index'),
]

export const creatorBanners: BannerInfo[] = [
  banner('banner-wheel', '/pagesSub/lottery/lottery'),
  banner('banner-tasks', '/pagesSub/task/task'),
  banner('banner-friends', '/pagesSub/invite/bill/bill'),
  banner('banner-creator', article('用手机拍好毛孩子：蹲下来，等一等')),
]

/** The banners of the mall. The `href` of each banner is the id of the mall tab that it opens. */
export const mallBanners: BannerInfo[] = [banner('banner-soft', tabIdOf('家居')), banner('banner-meal', tabIdOf('主粮')), banner('banner-road', tabIdOf('出行'))]

/** The buttons that open circles, questions and other parts of the community. */
export const homeMenus: HomeMenu[] = [
  { ...banner('door-circles', '/pages/circle/circle'), name: '友圈' },
  { ...banner('door-questions', '/pagesSub/forum/index'), name: '问答社区' },
  { ...banner('door-groups', '/chatSub/group/square'), name: '群聊广场' },
  { ...banner('door-topics', '/pagesSub/topic/index'), name: '话题广场' },
  { ...banner('door-articles', '/pages/trends/index/index'), name: '百科全书' },
]

export const mallMenus: HomeMenu[] = [
  { ...banner('sign-shelf', '/pagesSub/mall/sort/sort'), name: '全部分类' },
  { ...banner('sign-wheel', '/pagesSub/lottery/lottery'), name: '幸运转盘' },
  { ...banner('sign-parcel', '/pagesSub/mall/order/list'), name: '我的订单', isAuth: 1 },
  { ...banner('sign-pin', '/pagesSub/address/address'), name: '收货地址', isAuth: 1 },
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
