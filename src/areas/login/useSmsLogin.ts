import { computed, reactive, ref } from 'vue'
import { loginOrRegister, mustCaptcha, sendSms } from '@/api/user'
import { useAction } from '@/composables/useAction'
import { toast } from '@/platform/notices'
import { isValidPhone } from '@/utils/validate'
import { smsSent } from './smsSent'
import { useCountdown } from './useCountdown'
import type { Login } from './useLogin'

export type SmsLogin = ReturnType<typeof useSmsLogin>

/**
 * A login with a phone number and a code from an SMS. With `asksAnyway`, the app requests a code even if the server reports the number as
 * blocked.
 */
export function useSmsLogin(login: Login, { notice, asksAnyway }: { notice?: string; asksAnyway?: boolean } = {}) {
  const phone = ref('')
  const code = ref('')
  const isAskingCode = ref(false)
  const { seconds, start } = useCountdown()
  const isValid = computed(() => isValidPhone(phone.value))

  /** Separate from `login.action`, so that the user can enter an earlier code while the app requests a new code. */
  const asking = useAction()
  async function send() {
    if (!isValid.value || login.action.isBusy) return
    if (seconds.value) toast('请不要频繁请求验证码')
    else if (await login.agree()) await asking.run(askForCode, { failure: '发送失败' })
  }

  /** Opens the field for the code without sending an SMS, for users who already have a code. */
  function skipSending() {
    isAskingCode.value ||= isValid.value
  }

  async function askForCode() {
    const mobile = phone.value
    if ((await mustCaptcha({ mobile })) && !asksAnyway) throw new Error('该手机号已封控,请一小时后尝试')
    start((await smsSent(sendSms({ mobile }))).time)
    // Shows the number to which the code was sent, because the user may have edited the number meanwhile.
    phone.value = mobile
    code.value = ''
    isAskingCode.value = true
  }

  /** Logs the user in after the last digit of the code. Clears the code if the login fails. */
  async function submit() {
    if (!(await login.agree())) return
    const isIn = await login.enter(() => loginOrRegister({ mobile: phone.value, verCode: code.value }), notice)
    if (isIn === false) code.value = ''
  }

  return reactive({ phone, code, isAskingCode, isValid, seconds, asking, send, skipSending, submit })
}
