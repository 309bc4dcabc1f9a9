import { callService } from './standIn'
import { settings, systemInfo } from './system'

export const isMiniProgram = settings.isMiniProgram ?? false

/** What only a build of the app as a mini-program can ask of the program that hosts it. */
export interface HostProfile {
  encryptedData: string
  iv: string
  userInfo: { nickName: string; avatarUrl: string }
}

/** `reason` tells the user what the profile is for. */
export async function readHostProfile(reason: string): Promise<HostProfile> {
  await callService({ title: '获取你的昵称和头像', text: reason, confirmText: '允许' })
  return { encryptedData: systemInfo.deviceId, iv: '', userInfo: { nickName: '微信用户', avatarUrl: '' } }
}

/** A code that the operator's server exchanges for the user, once. */
export function logInAtHost(): Promise<{ code: string }> {
  return Promise.resolve({ code: `host-${systemInfo.deviceId}` })
}

/** Asks whether messages of these kinds, by their template ids, may be sent to the user. */
export async function askForMessages(templates: string[]): Promise<Record<string, 'accept'>> {
  await callService({ title: '订阅消息', text: 'Lumeko 想给你发送消息提醒', confirmText: '允许' })
  return Object.fromEntries(templates.map((id) => [id, 'accept']))
}
