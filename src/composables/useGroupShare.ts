import { markRaw } from 'vue'
import QrIcon from '~icons/ph/qr-code'
import { ConversationType } from '@/api/conversationType'
import { msgTypes } from '@/api/imMessage'
import type { Group } from '@/IM/Group'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { useShare } from './useShare'

/** Returns the address of the page where people can join a group. `userId` is the user who invites them. */
export const invitationTo = (id: string, userId: string) => `/chatSub/group/facade?id=${id}${userId && `&from=${userId}`}`

/** Returns the function that opens a group's share sheet. */
export function useGroupShare(groupOf: () => Pick<Group, 'id' | 'name' | 'avatar' | 'userCount'>) {
  const user = useUserStore()
  const share = useShare(() => {
    const { id, name, avatar, userCount } = groupOf()
    return {
      summary: name,
      route: invitationTo(id, user.userId),
      cover: avatar,
      message: { msgType: msgTypes.CARD, content: '[群名片]', extras: { avatar, id, name, type: ConversationType.Group, userCount } },
    }
  })
  const card = { icon: markRaw(QrIcon), title: '群聊二维码', run: () => openPage('chatSub/group/qrcode', { id: groupOf().id }) }
  return () => share.open([card])
}
