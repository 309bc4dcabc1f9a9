import type { UserReceiveAddr } from '@/api/address'
import type { CircleRow } from '@/api/circle'
import type { ArticleCard, FeedCard, LinkedGroup, PostCard } from '@/api/dynamic'
import type { ProductCard } from '@/api/goods'
import type { UserGroup } from '@/api/group'
import type { Order } from '@/api/order'
import type { OrderRefund } from '@/api/refund'
import type { ImMessageLog } from '@/api/session'
import type { ShopCard } from '@/api/shop'
import type { TopicInfo } from '@/api/topic'
import type { UserProfile, UserRow } from '@/api/user'
import type { PreviewDraft } from '@/areas/composer/preview'
import type { CircleTarget } from '@/areas/composer/useTarget'
import type { PosterInit } from '@/composables/poster'
import type { ChatShare } from '@/composables/useShare'

/** What a new post or article gets from its opener, and what the opener hears of it. */
interface Composing {
  init_circle: CircleTarget
  init_topic: TopicInfo
  published: void
}

/** The message that goes to others, and how that went. */
interface Forwarding {
  init_msg: ChatShare
  relay_success: void
  relay_fail: { retDesc?: string; message?: string }
}

declare module '@/platform/pageStack' {
  /** What pages and their openers tell each other: events by the opened page's route, each with what it carries. */
  interface PageEvents {
    'chatSub/relay/index': Forwarding
    'chatSub/relay/group': Forwarding
    /** Whom to lock in: the other side of the chat that leads there. */
    'chatSub/user/invite': { init: UserRow }
    'chatSub/user/choose': { choose: UserProfile }
    'chatSub/group/choose': { choose: UserGroup }
    /** A category's name and id. */
    'chatSub/group/chooseType': { choose: { label: string; value: string } }
    /** Who is to be muted. */
    'chatSub/group/admin/addBan': { confirm: readonly UserRow[] }
    /** The message that was found. */
    'chatSub/room/history': { initMsg: ImMessageLog }
    /** The picture's path, or nothing when the user has left. */
    'pages/cropper/cropper': { cropped: string | undefined }
    /** What the tapped card knows already. */
    'pages/dynamicInfo/index': { card: PostCard }
    'pages/home/article/index': { card: ArticleCard }
    'pagesSub/swiperVideo/swiperVideo': { card: FeedCard }
    'pages/circle/detail': { card: Partial<CircleRow> }
    'pages/theme/theme-detail': { card: Omit<CircleRow, 'brief'> & { brief?: string } }
    'pagesSub/mall/goodsdetail/goodsdetail': { card: ProductCard }
    'pagesSub/mall/order/detail': { card: Order }
    'pagesSub/mall/after/detail': { card: OrderRefund }
    'shopSub/index/index': { card: ShopCard }
    'shopSub/order/detail': { card: Order }
    'shopSub/refund/detail': { card: OrderRefund }
    'pages/release/release-essay/index': Composing
    'pagesSub/release/trend/trend': Composing & { init_group: LinkedGroup }
    /** The group chat that a post names: the one that holds now, and back the one that the writer chooses. */
    'pagesSub/release/advan/index': { group: LinkedGroup | null }
    'pagesSub/release/advan/group': { group: LinkedGroup | null }
    'pages/theme/create-dt': Pick<Composing, 'published'>
    /** Who is to help to run a circle. */
    'circleSub/member/choose': { confirm: readonly UserRow[] }
    /** The address that was tapped, where the book was opened with `from`. */
    'pagesSub/address/address': { pickAddress: UserReceiveAddr }
    'pagesSub/address/edit': { saveAddress: void }
    'pagesSub/note/preview': { init: PreviewDraft }
    'pagesSub/posters/dynamic': { init: PosterInit }
    /** A variety's name. */
    'petSub/create/pick-species': { picked_species: string }
    'petSub/edit/name': { confirm_petName: string }
    'petSub/edit/motto': { confirm_petMotto: string }
  }
}
