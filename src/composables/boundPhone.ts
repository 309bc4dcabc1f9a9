import { serviceId } from '@/config'
import { showModal } from '@/platform/dialogs'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/**
 * Returns whether the user may chat, call or join groups. By law, this requires a phone number. If the user has none, a dialog offers
 * to add one. For a call, `peerId` is the id of the other user. The customer service needs no phone number, and calls to it are always
 * allowed.
 */
export function mobileInter(peerId?: string): boolean {
  const { userInfo, userId } = useUserStore()
  if (userInfo.mobile || [peerId, userId].includes(serviceId)) return true
  void askForMobile()
  return false
}

async function askForMobile() {
  const content = '根据国家法律规定，使用社交功能必须绑定手机号才能继续'
  if (await showModal({ title: '绑定手机号', content, confirmText: '去绑定' })) openPage('pagesSub/bindPhone/bindPhone')
}
