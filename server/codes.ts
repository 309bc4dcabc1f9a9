import { refuse, type Input } from './family.ts'

// Verification codes for phone numbers and mail addresses. The server sends no codes: all users have the same two codes. But a user must
// request a code before using it.

/** The code for resetting a password, with six digits. Its first four digits are the code for everything else. */
export const resetCode = process.env.SMS_CODE ?? '123456'
export const smsCode = resetCode.slice(0, 4)

const purposes = ['login', 'bindMob', 'bindMail', 'resetPwd'] as const
type Purpose = (typeof purposes)[number]

interface Sent {
  time: number
  tries: number
  isUsed: boolean
  /** The times of the latest requests for a code. The list is emptied when a code is used. */
  unanswered: number[]
}

const sent = new Map<string, Sent>()
const second = 1000
const resendAfter = 60 * second
const lifetime = 5 * 60 * second
const hour = 3600 * second
const mostTries = 5
const mostUnanswered = 5

export function phoneOf(input: Input, name = 'mobile'): string {
  const mobile = input.text(name)
  return /^1[3-9]\d{9}$/.test(mobile) ? mobile : refuse('请输入正确的手机号')
}

export function purposeOf(input: Input): Purpose {
  return purposes.find((purpose) => purpose === input.text('type')) ?? 'login'
}

/** Returns the number of codes that were requested in the last hour. Using a code resets the number to 0. */
export function unansweredCodes(purpose: Purpose, receiver: string): number {
  return recentTimes(sent.get(`${purpose} ${receiver}`)).length
}

export function isBlocked(purpose: Purpose, receiver: string): boolean {
  return unansweredCodes(purpose, receiver) >= mostUnanswered
}

/** Returns how many seconds are left of the minute between two requests for a code. After a code was used, this is 0. */
export function secondsToWait(purpose: Purpose, receiver: string): number {
  const last = sent.get(`${purpose} ${receiver}`)
  return last && !last.isUsed ? Math.max(0, Math.ceil((last.time + resendAfter - Date.now()) / second)) : 0
}

/** Notes a request for a code. If the request is refused, `status` is false. `time` is how long the user should wait, in seconds. */
export function sendCode(purpose: Purpose, receiver: string): { status: boolean; message: string; time: number } {
  if (isBlocked(purpose, receiver)) return { status: false, message: '该手机号已封控,请一小时后尝试', time: hour / second }
  const wait = secondsToWait(purpose, receiver)
  if (wait) return { status: false, message: `请${wait}秒后再获取验证码`, time: wait }
  const key = `${purpose} ${receiver}`
  sent.set(key, { time: Date.now(), tries: 0, isUsed: false, unanswered: [...recentTimes(sent.get(key)), Date.now()] })
  return { status: true, message: '', time: resendAfter / second }
}

/** Checks a code and marks it as used. Throws a `Refusal` if the code isn't valid. */
export function useCode(purpose: Purpose, receiver: string, code: string): void {
  const last = sent.get(`${purpose} ${receiver}`) ?? refuse('请先获取验证码')
  if (last.isUsed) refuse('验证码已使用，请重新获取')
  if (last.time + lifetime < Date.now()) refuse('验证码已过期，请重新获取')
  if (last.tries >= mostTries) refuse('错误次数过多，请重新获取验证码')
  if (code !== (purpose === 'resetPwd' ? resetCode : smsCode)) {
    last.tries++
    refuse('验证码错误')
  }
  last.isUsed = true
  last.unanswered = []
}

function recentTimes(last?: Sent): number[] {
  return last?.unanswered.filter((time) => time + hour > Date.now()) ?? []
}

/** Phone numbers and mail addresses that users have just verified. A later request can use each of them once, within ten minutes. */
const proofs = new Map<string, { receiver: string; end: number }>()

export function keepProof(name: string, receiver: string): void {
  proofs.set(name, { receiver, end: Date.now() + 600 * second })
}

export function takeProof(name: string): string | undefined {
  const proof = proofs.get(name)
  proofs.delete(name)
  return proof && proof.end > Date.now() ? proof.receiver : undefined
}
