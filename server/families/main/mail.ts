import { randomUUID } from 'node:crypto'
import type { CodeReply } from '../../../src/api/user.ts'
import { newCaptcha } from '../../captcha.ts'
import { keepProof, purposeOf, sendCode, useCode } from '../../codes.ts'
import { refuse, type Family, type Input } from '../../family.ts'

export default {
  isVrCode: (): boolean => false,
  getImageCode: newCaptcha,
  send: ({ input }): CodeReply => sendCode(purposeOf(input), mailOf(input)),

  /** Returns a token with which the mail address can be added to the account. */
  verifyCodeToken({ input }): string {
    const token = randomUUID()
    useCode(purposeOf(input), mailOf(input), input.text('verifyCode'))
    keepProof(token, mailOf(input))
    return token
  },
} satisfies Family

function mailOf(input: Input): string {
  const mail = input.text('mail')
  return /^\S+@\S+$/.test(mail) ? mail : refuse('请输入正确的邮箱')
}
