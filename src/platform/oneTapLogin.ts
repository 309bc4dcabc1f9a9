import { callService } from './standIn'
import { systemInfo } from './system'

/** The carrier's login: it knows the number of the phone's SIM, so that one tap is enough. */

/** Rejects where the phone has no such service. */
export function prepareOneTap(): Promise<void> {
  return Promise.resolve()
}

/**
 * Shows the carrier's own screen, which closes with its answer. Rejects with the code 30002 when the user takes the
 * screen's other way, named by `otherText`.
 */
export async function logInWithOneTap(otherText?: string): Promise<{ openid: string; access_token: string }> {
  await callService({ title: '本机号码一键登录', text: '由运营商确认本机号码，无需验证码', confirmText: '一键登录', otherText })
  return { openid: systemInfo.deviceId, access_token: `sim-${systemInfo.deviceId}` }
}
