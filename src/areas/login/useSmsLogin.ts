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
 * The way in by SMS: a number, then the code that it gets. A page may leave it to the server's last word whether a number
 * gets one.
 */
export function useSmsLogin(login: Login, { notice, asksAnyway }: { notice?: string; asksAnyway?: boolean } = {}) {
  const phone = ref('')
  const code = ref('')
  const isAskingCode = ref(false)
  const { seconds, start } = useCountdown()
  const isValid = computed(() => isValidPhone(phone.value))

  /** Apart from the login's own action: while a new code is asked for, the former one may come and still lets the user in. */
  const asking = useAction()
  async function send() {
    if (!isValid.value || login.action.isBusy) return
    if (seconds.value) toast('请不要频繁请求验证码')
    else if (await login.agree()) await asking.run(askForCode, { failure: '发送失败' })
  }

  /** For whoever has a code already: its field opens, and no SMS is sent. */
  function skipSending() {
    isAskingCode.value ||= isValid.value
  }

  async function askForCode() {
    const mobile = phone.value
    if ((await mustCaptcha({ mobile })) && !asksAnyway) throw new Error('该手机号已封控,请一小时后尝试')
    start((await smsSent(sendSms({ mobile }))).time)
    // The number may have been changed while its code was on the way.
    phone.value = mobile
    code.value = ''
    isAskingCode.value = true
  }

  /** For the last digit: logs in, or empties the boxes for another try. */
  async function submit() {
    if (!(await login.agree())) return
    const isIn = await login.enter(() => loginOrRegister({ mobile: phone.value, verCode: code.value }), notice)
    if (isIn === false) code.value = ''
  }

  return reactive({ phone, code, isAskingCode, isValid, seconds, asking, send, skipSending, submit })
}
