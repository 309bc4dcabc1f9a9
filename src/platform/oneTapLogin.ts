import { callService } from './standIn'
import { systemInfo } from './system'

// Login through the mobile carrier. The carrier knows the phone number of the SIM card, so the user only needs to tap a button.

/** Does nothing in a browser. In a native app, this must reject if the phone doesn't support the login through the carrier. */
export function prepareOneTap(): Promise<void> {
  return Promise.resolve()
}

/** Shows a sheet in place of the carrier's login screen. If the user taps its second button, `otherText`, rejects with the error code 30002. */
export async function logInWithOneTap(otherText?: string): Promise<{ openid: string; access_token: string }> {
  await callService({ title: '本机号码一键登录', text: '由运营商确认本机号码，无需验证码', confirmText: '一键登录', otherText })
  return { openid: systemInfo.deviceId, access_token: `sim-${systemInfo.deviceId}` }
}
