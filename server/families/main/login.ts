import type { CodeReply, LoginReply } from '../../../src/api/user.ts'
import { newCaptcha } from '../../captcha.ts'
import { phoneOf, sendCode, takeProof, useCode } from '../../codes.ts'
import { refuse, refuseUnless, type Call, type Family } from '../../family.ts'
import { logIn, logInOwner, phoneBehind, takeIn, userOfLink, userOfPhone } from '../../records/accounts.ts'
import { invites, inviterWith, noteInvite } from '../../records/invites.ts'
import { checkPassword, digestOf, isPasswordOf, passwordFault, setPassword } from '../../records/passwords.ts'
import { closeSession, closeSessionsOf } from '../../records/sessions.ts'
import { users } from '../../records/users.ts'
import { change } from '../../tables.ts'

export default {
  '': logInByCode,
  /** Like `loginOrRegister`, but accepts the invitation code of another user. */
  register(call): LoginReply {
    const code = call.input.text('spreadCode')
    const inviterId = code && inviterWith(code).userId
    const reply = logInByCode(call)
    const { userId } = reply.userInfo
    if (inviterId && inviterId !== userId && !invites.get(userId)) noteInvite(userId, inviterId)
    return reply
  },
  loginOrRegister: logInByCode,

  mailLoginOrRegister({ input }): LoginReply {
    const mail = input.text('mail')
    useCode('login', mail, input.text('verCode'))
    return logIn(users.all().find((user) => user.mail === mail) ?? takeIn({ mail }))
  },

  passLoginOrRegister: logInByPassword,

  phoneFast({ input }): LoginReply {
    return logInOwner(phoneBehind(input.text('accessToken') || refuse('一键登录失败，请使用验证码登录')))
  },

  wxAppLogin: ({ input }): LoginReply => logIn(userOfLink(input.text('code') || refuse('微信登录失败'))),
  code2SessionV2: ({ input }): LoginReply => logIn(userOfLink(input.text('jsCode') || refuse('微信登录失败'))),

  quit: ({ token }): void => closeSession(token),

  getImageCode: newCaptcha,
  sendMobileCode: ({ input }): CodeReply => sendCode('login', phoneOf(input)),

  async resetPassword({ input }): Promise<CodeReply> {
    const password = input.text('password')
    const fault = passwordFault(password) ?? (password === input.text('passwordValidate') ? undefined : '两次输入的密码不一致')
    if (fault) return { status: false, message: fault }
    const mobile = phoneOf(input)
    const isProven = takeProof(`resetPwd ${mobile}`) === mobile
    const user = userOfPhone(mobile)
    // After a lost response, the user may send the request again. Then the new password is already set, so the request succeeds.
    if (user && !isProven && (await isPasswordOf(user.userId, password))) return { status: true, message: '' }
    if (!user || !isProven) return { status: false, message: '请先验证手机号' }
    const digest = await digestOf(password)
    return change(() => {
      setPassword(user.userId, digest)
      closeSessionsOf(user.userId)
      return { status: true, message: '' }
    })
  },
} satisfies Family

async function logInByPassword(call: Call): Promise<LoginReply> {
  const mobile = phoneOf(call.input)
  const password = call.input.text('password')
  const asked = userOfPhone(mobile)?.userId
  const digest = await digestOf(password, asked)
  // If the form was sent twice, the other request may have created the account in the meantime. Then this function starts again,
  // because the digest must use the salt of the account's password.
  if (userOfPhone(mobile)?.userId !== asked) return logInByPassword(call)
  return change(() => {
    const user = userOfPhone(mobile)
    if (user) {
      checkPassword(user.userId, digest)
      return logIn(user)
    }
    refuseUnless(!passwordFault(password), '密码过于简单')
    const newcomer = takeIn({ mobile })
    setPassword(newcomer.userId, digest, { isUnproven: true })
    return logIn(newcomer)
  })
}

function logInByCode({ input }: Call): LoginReply {
  const mobile = phoneOf(input)
  useCode('login', mobile, input.text('verCode'))
  return logInOwner(mobile)
}
