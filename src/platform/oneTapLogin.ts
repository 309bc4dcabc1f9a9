import { callService } from './standIn'
import { systemInfo } from './system'

// Login through the mobile carrier. It knows the phone number of the SIM card, so one tap is enough.

/** In a native app, this must reject if the phone doesn't support this login. */
export function prepareOneTap(): Promise<void> {
  return Promise.resolve()
}

/** Shows the carrier's login screen. Rejects with the code 30002 if the user taps its second button, which has the text `otherText`. */
export async function logInWithOneTap(otherText?: string): Promise<{ openid: string; access_token: string }> {
  await callService({ title: '本机号码一键登录', text: '由运营商确认本机号码，无需验证码', confirmText: '一键登录', otherText })
  return { openid: systemInfo.deviceId, access_token: `sim-${systemInfo.deviceId}` }
}
