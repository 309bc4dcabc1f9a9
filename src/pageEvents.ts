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

/**
 * The events between the editor of a new post or article and the page that opened it. The editor receives the events `init_…` and sends
 * `published`.
 */
interface Composing {
  init_circle: CircleTarget
  init_topic: TopicInfo
  published: void
}

/**
 * The events of forwarding a message. `relay/index` receives the message with `init_msg`, and sends back the result. `relay/group` continues the
 * same forwarding and gets no events.
 */
interface Forwarding {
  init_msg: ChatShare
  relay_success: void
  relay_fail: { retDesc?: string; message?: string }
}

declare module '@/platform/pageStack' {
  /** The events between a page and the page that opened it, by the route of the opened page. */
  interface PageEvents {
    'chatSub/relay/index': Forwarding
    'chatSub/relay/group': Forwarding
    /** The page creates a group. `init` contains the user from whose chat settings the page was opened. */
    'chatSub/user/invite': { init: UserRow }
    'chatSub/user/choose': { choose: UserProfile }
    'chatSub/group/choose': { choose: UserGroup }
    'chatSub/group/chooseType': { choose: { label: string; value: string } }
    /** The members of the group that the user has chosen to mute. */
    'chatSub/group/admin/addBan': { confirm: readonly UserRow[] }
    /** The message that the user has tapped on the search page of a chat. */
    'chatSub/room/history': { initMsg: ImMessageLog }
    /** The path of the cropped picture. Use only the first event, because the page always sends undefined when it closes. */
    'pages/cropper/cropper': { cropped: string | undefined }
    /** In the events with `card`, the value is the data of the tapped card. The opened page uses this data while the rest is loading. */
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
    /** The group chat that a post links to. These two pages receive the current group, and send back the group that the user chooses. */
    'pagesSub/release/advan/index': { group: LinkedGroup | null }
    'pagesSub/release/advan/group': { group: LinkedGroup | null }
    'pages/theme/create-dt': Pick<Composing, 'published'>
    /** The members whom the owner has chosen as new administrators of the circle. */
    'circleSub/member/choose': { confirm: readonly UserRow[] }
    /** The delivery address that the user has chosen. Only sent if the page was opened with the query parameter `from`. */
    'pagesSub/address/address': { pickAddress: UserReceiveAddr }
    'pagesSub/address/edit': { saveAddress: void }
    'pagesSub/note/preview': { init: PreviewDraft }
    'pagesSub/posters/dynamic': { init: PosterInit }
    'petSub/create/pick-species': { picked_species: string }
    'petSub/edit/name': { confirm_petName: string }
    'petSub/edit/motto': { confirm_petMotto: string }
  }
}
