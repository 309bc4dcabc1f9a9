import { beforeEach, expect, it, vi } from 'vitest'
import { notice } from '@/platform/notices'
import { openLogin } from '@/utils/openLogin'
import { useSwitch } from './useSwitch'

const session = vi.hoisted(() => ({ isLogin: true }))
vi.mock('@/store/modules/user', () => ({ useUserStore: () => session }))
vi.mock('@/utils/openLogin', { spy: true })

beforeEach(() => {
  session.isLogin = true
  notice.text = ''
})

it('accepts one tap at a time, and shows the button as pressed until the server has responded', async () => {
  let answer = () => {}
  const work = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)))
  const pins = useSwitch<object>(work)
  const [one, other] = [{}, {}]
  const first = pins.toggle(one)
  expect(pins.isBusy(one)).toBe(true)
  expect(pins.isBusy(other)).toBe(false)
  expect(await pins.toggle(other)).toBe(false)
  expect(notice.text).toBe('操作频繁稍等下')
  expect(work.mock.calls).toEqual([[one]])
  answer()
  expect(await first).toBe(true)
  expect(pins.isBusy(one)).toBe(false)
})

it('shows the reason of a failure, and sends guests to the login', async () => {
  const refused = (retCode: string, message: string) => Object.assign(new Error(message), { retCode })
  const failures = [refused('100002', '服务器繁忙'), refused('12580', '未登录'), new TypeError('Failed to fetch'), new Error('已取消')]
  const pins = useSwitch<object>(() => Promise.reject(failures.shift() ?? new Error()), '置顶失败')
  const said = []
  for (let tap = 0; tap < 4; tap++) {
    notice.text = ''
    said.push([await pins.toggle({}), notice.text])
  }
  expect(said).toEqual([[false, '服务器繁忙'], [false, ''], [false, '置顶失败'], [false, '']])

  session.isLogin = false
  vi.mocked(openLogin).mockReturnValue()
  expect(await pins.toggle({})).toBe(false)
  expect(openLogin).toHaveBeenCalledOnce()
})
