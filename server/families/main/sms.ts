import type { CodeReply } from '../../../src/api/user.ts'
import { solvesCaptcha } from '../../captcha.ts'
import { isBlocked, keepProof, phoneOf, purposeOf, secondsToWait, sendCode, unansweredCodes, useCode } from '../../codes.ts'
import { Refusal, refuseUnless, type Family, type Input } from '../../family.ts'
import { userOfPhone } from '../../records/accounts.ts'

export default {
  /** For a login: true if too many codes were requested for the number. For other purposes: true if the user has to solve a captcha first. */
  isVrCode: ({ input }): boolean => (purposeOf(input) === 'login' ? isBlocked('login', phoneOf(input)) : needsPicture(input)),

  sendSms({ input }): CodeReply {
    const mobile = phoneOf(input)
    const purpose = purposeOf(input)
    // A captcha can only be checked once. So it isn't checked yet if the user has to wait for the next code anyway.
    if (needsPicture(input) && !secondsToWait(purpose, mobile)) {
      refuseUnless(solvesCaptcha(input.text('imgToken'), input.text('imgCode')), '图形码错误')
    }
    return sendCode(purpose, mobile)
  },

  sendSmsNew({ input }): CodeReply {
    if (!userOfPhone(phoneOf(input))) return { status: false, message: '该手机号还没有注册' }
    return sendCode('resetPwd', phoneOf(input))
  },

  checkCode({ input }): CodeReply {
    const mobile = phoneOf(input)
    try {
      useCode('resetPwd', mobile, input.text('smsCode'))
    } catch (error) {
      if (error instanceof Refusal) return { status: false, message: error.message }
      throw error
    }
    keepProof(`resetPwd ${mobile}`, mobile)
    return { status: true, message: '' }
  },
} satisfies Family

function needsPicture(input: Input): boolean {
  return purposeOf(input) === 'bindMob' && unansweredCodes('bindMob', phoneOf(input)) > 0
}
