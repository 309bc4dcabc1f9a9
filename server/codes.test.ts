import { beforeEach, expect, test, vi } from 'vitest'
import { newCaptcha } from './captcha.ts'
import { isBlocked, keepProof, resetCode, sendCode, smsCode, takeProof, useCode } from './codes.ts'
import sms from './families/main/sms.ts'
import { inputOf } from './family.ts'

let phone = 13800000000
beforeEach(() => {
  vi.useFakeTimers()
  phone++
  return () => vi.useRealTimers()
})

const minute = 60_000

test.each<[string, (mobile: string) => void, string]>([
  ['that was not requested', () => {}, '请先获取验证码'],
  ['for another phone number', () => sendCode('login', '13911111111'), '请先获取验证码'],
  ['for another purpose', (mobile) => sendCode('bindMob', mobile), '请先获取验证码'],
  ['that has expired', (mobile) => (sendCode('login', mobile), vi.advanceTimersByTime(6 * minute)), '验证码已过期，请重新获取'],
  ['that was used before', (mobile) => (sendCode('login', mobile), useCode('login', mobile, smsCode)), '验证码已使用，请重新获取'],
])('refuses a code %s', (_kind, before, text) => {
  before(String(phone))
  expect(() => useCode('login', String(phone), smsCode)).toThrow(text)
})

test('a code is invalid after five wrong tries', () => {
  const mobile = String(phone)
  sendCode('login', mobile)
  for (let count = 0; count < 5; count++) expect(() => useCode('login', mobile, '0000')).toThrow('验证码错误')
  expect(() => useCode('login', mobile, smsCode)).toThrow('错误次数过多')
  vi.advanceTimersByTime(minute)
  sendCode('login', mobile)
  expect(() => useCode('login', mobile, smsCode)).not.toThrow()
})

test('limits how often a code can be requested', () => {
  const mobile = String(phone)
  expect(sendCode('login', mobile)).toMatchObject({ status: true, time: 60 })
  vi.advanceTimersByTime(minute / 2)
  expect(sendCode('login', mobile)).toMatchObject({ status: false, time: 30 })
  for (let count = 0; count < 4; count++) {
    vi.advanceTimersByTime(minute)
    expect(sendCode('login', mobile).status).toBe(true)
  }
  vi.advanceTimersByTime(minute)
  expect(isBlocked('login', mobile)).toBe(true)
  expect(sendCode('login', mobile).status).toBe(false)
  vi.advanceTimersByTime(60 * minute)
  expect(sendCode('login', mobile).status).toBe(true)
})

test('the second code for binding a phone number requires a captcha', () => {
  process.env.PICTURE_CODE = '4321'
  const mobile = String(phone)
  const ask = (imgCode = '', imgToken = '') => ({ input: inputOf({ mobile, type: 'bindMob', imgCode, imgToken }), userId: '', token: '', host: '' })
  expect(sms.isVrCode(ask())).toBe(false)
  expect(sms.sendSms(ask()).status).toBe(true)
  expect(sms.isVrCode(ask())).toBe(true)
  const [first, second] = [newCaptcha(), newCaptcha()]
  expect(sms.sendSms(ask('4321', first.token)).message).toBe('请60秒后再获取验证码')
  vi.advanceTimersByTime(minute)
  expect(() => sms.sendSms(ask())).toThrow('图形码错误')
  expect(() => sms.sendSms(ask('1234', second.token))).toThrow('图形码错误')
  expect(() => sms.sendSms(ask('4321', second.token))).toThrow('图形码错误')
  expect(sms.sendSms(ask('4321', first.token)).status).toBe(true)
})

test('the verification of a phone number can be used once, within ten minutes', () => {
  keepProof('one', 'phone')
  expect(takeProof('one')).toBe('phone')
  expect(takeProof('one')).toBeUndefined()
  keepProof('two', 'phone')
  vi.advanceTimersByTime(11 * minute)
  expect(takeProof('two')).toBeUndefined()
})

test('a password reset requires the six-digit code', () => {
  const mobile = String(phone)
  sendCode('resetPwd', mobile)
  expect(() => useCode('resetPwd', mobile, smsCode)).toThrow('验证码错误')
  expect(() => useCode('resetPwd', mobile, resetCode)).not.toThrow()
})
