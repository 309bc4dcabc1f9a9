import { markRaw } from 'vue'
import PosterIcon from '~icons/ph/image-bold'
import type { DynamicInfo } from '@/api/dynamic'
import { BASE_URL, H5_BASE } from '@/config'
import { addressOf, openPage } from '@/platform/pageStack'
import { short } from '@/utils/guid'
import { postPage } from '@/utils/navigation'
import { plainText } from '@/utils/plainText'
import type { ShareAbility } from './useShare'

/** The contents of a poster, the long picture of a post that the user can save or share. */
export interface PosterInit {
  /** The text of the post, without markup. */
  content: string
  avatar: string
  img: string
  userName: string
  /** The line under the name. */
  title: string
  isVideo: boolean
  /** The URL of a picture with a scannable code that opens the post in the WeChat mini-program. Empty if there is none. */
  applet: string
  /** The post's web address. It is shown as a QR code if the picture in `applet` is missing or doesn't load. */
  link: string
}

type Drawn = Pick<DynamicInfo, 'dynamicId' | 'type' | 'content' | 'avatarUrl' | 'userName' | 'title' | 'profiles' | 'coverImage'>

/** The button in the share sheet that opens the poster of a post. `img` replaces the post's cover. */
export function poster(post: Drawn, img?: string): ShareAbility {
  const run = () => openPage('pagesSub/posters/dynamic', { id: post.dynamicId })?.emit('init', posterOf(post, img))
  return { icon: markRaw(PosterIcon), title: '分享长图', run }
}

export function posterOf(post: Drawn, img = post.coverImage): PosterInit {
  const { dynamicId, content, avatarUrl: avatar, userName, title, profiles } = post
  const isVideo = post.type === '3'
  const [page, query] = postPage(dynamicId, isVideo)
  return {
    avatar, img, userName, isVideo,
    content: plainText(content),
    title: title || profiles,
    // `short` only works for ids of 32 hexadecimal digits.
    applet: /^[\da-f]{32}$/.test(dynamicId) ? `${BASE_URL}/common/miniCode?scene=${short(dynamicId)}&page=${page}&isHyaline=true` : '',
    link: `${H5_BASE}/${addressOf(page, query)}`,
  }
}
