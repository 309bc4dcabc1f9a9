import { serviceId } from '@/config'
import { showModal } from '@/platform/dialogs'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/**
 * Whether the user may write to others, forward and call: the law asks for a bound phone number. Without one they are asked to
 * bind it. Talks with the customer service, `peerId`, need none.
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
