import { markRaw } from 'vue'
import BlockIcon from '~icons/ph/prohibit-bold'
import CodeIcon from '~icons/ph/qr-code-bold'
import { addBlack } from '@/api/attention'
import { ConversationType } from '@/api/conversationType'
import { msgTypes } from '@/api/imMessage'
import type { UserProfile } from '@/api/user'
import { reporting } from '@/composables/itemActions'
import { useAction } from '@/composables/useAction'
import { useShare, type ChatShare, type ShareAbility, type Shared } from '@/composables/useShare'
import { showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { targets } from '@/utils/complain'

/** Returns `open`, which shows the share sheet for a user. The sheet also has buttons, for example for the user's QR code. */
export function usePersonShare(person: () => UserProfile | undefined, isMine: () => boolean) {
  const share = useShare(() => sharedOf(person()))
  const blocking = useAction()

  async function block({ userId, userName }: UserProfile) {
    const content = '对方将无法关注你，评论或收藏你的动态。对方不会收到被拉黑的通知。'
    if (!(await showModal({ title: `将“${userName}”拉黑`, content, confirmText: '拉黑', isDangerous: true }))) return
    if (await blocking.run(() => addBlack(userId), { loading: '' })) toast('已拉黑', { icon: 'success' })
  }

  function open() {
    const shown = person()
    if (!shown) return
    const { userId: id } = shown
    const code: ShareAbility = { icon: markRaw(CodeIcon), title: isMine() ? '我的二维码' : 'TA的二维码', run: () => openPage('pagesSub/user/qrcode', { id }) }
    const blacklist: ShareAbility = { icon: markRaw(BlockIcon), title: '拉黑', run: () => block(shown) }
    void share.open([code, ...reporting(targets.user, id), ...(isMine() ? [] : [blacklist])])
  }

  return { open }
}

function sharedOf(person?: UserProfile): Shared {
  if (!person) return { summary: '', route: '' }
  const { userId: id, userName: name, avatarUrl: avatar, bgImg, dynamicCount, fansCount, profiles } = person
  const extras = { id, name, avatar, bgImg, dynamicCount, fansCount, profiles, type: ConversationType.Single }
  const message: ChatShare = { msgType: msgTypes.CARD, content: '[个人名片]', extras }
  return { summary: `${name}的猫全在这里，免费吸`, route: `/pagesSub/user/detail?id=${id}`, cover: avatar, message }
}
