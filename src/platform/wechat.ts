import { callService } from './standIn'
import { systemInfo } from './system'

// Login and sharing through WeChat. If the user cancels, the functions reject with an error whose `code` is -2.

/** Returns a login code, which the app sends to the operator's server. The server identifies the user by this code. */
export async function authoriseWechat(): Promise<{ code: string }> {
  await callService({ title: '微信登录', text: 'Lumeko 申请使用你的微信头像和昵称', confirmText: '允许' })
  return { code: `wechat-${systemInfo.deviceId}` }
}

export interface WechatShare {
  /** Where to share: `WXSceneSession` is a chat, `WXSenceTimeline` the user's moments. */
  scene: 'WXSceneSession' | 'WXSenceTimeline'
  /** 0: a link, 2: a picture, 5: the card of a mini program. */
  type: 0 | 2 | 5
  title?: string
  summary?: string
  href?: string
  imageUrl?: string
  miniProgram?: { id: string; path: string; type: number; webUrl: string }
}

export function shareToWechat({ scene, title, summary, href }: WechatShare): Promise<void> {
  const target = scene === 'WXSceneSession' ? '微信好友' : '微信朋友圈'
  return callService({ title: `分享给${target}`, text: title ?? summary ?? href ?? '图片', confirmText: '发送' })
}
