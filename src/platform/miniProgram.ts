import { callService } from './standIn'
import { settings, systemInfo } from './system'

export const isMiniProgram = settings.isMiniProgram ?? false

/** The user's profile in the host app, if this app runs there as a mini program. */
export interface HostProfile {
  encryptedData: string
  iv: string
  userInfo: { nickName: string; avatarUrl: string }
}

/** Asks the user for their profile. `reason` tells the user why the app needs the profile. */
export async function readHostProfile(reason: string): Promise<HostProfile> {
  await callService({ title: '获取你的昵称和头像', text: reason, confirmText: '允许' })
  return { encryptedData: systemInfo.deviceId, iv: '', userInfo: { nickName: '微信用户', avatarUrl: '' } }
}

/** Returns a login code, which the app sends to the operator's server. The server identifies the user by this code. */
export function logInAtHost(): Promise<{ code: string }> {
  return Promise.resolve({ code: `host-${systemInfo.deviceId}` })
}

/** Asks the user whether the host app may send them messages. `templates` contains the ids of the templates for these messages. */
export async function askForMessages(templates: string[]): Promise<Record<string, 'accept'>> {
  await callService({ title: '订阅消息', text: 'Lumeko 想给你发送消息提醒', confirmText: '允许' })
  return Object.fromEntries(templates.map((id) => [id, 'accept']))
}
