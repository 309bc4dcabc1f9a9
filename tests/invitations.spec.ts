import type { UserSpreadLog } from '../src/api/invite'
import { logIn } from '../server/testing'
import { button, expect, expectRoute, shown, test } from './app'
import { startLoggedIn } from './session'

test('a new user can enter the code of their inviter', async ({ page, backend }) => {
  const inviter = await logIn(backend, '13922220003')
  await startLoggedIn(page, backend, '13922220004')
  await page.goto('/#/pages/home/home?cur=4')
  await button(page, '邀请').tap()
  await expect(shown(page)).toContainText('你还没有推广用户哦~')
  await button(page, '绑定邀请').tap()
  const [code, bind] = [shown(page).getByRole('textbox'), button(page, '立即绑定')]
  await bind.tap()
  await expect(page.getByRole('status')).toHaveText('请输入邀请码')
  await code.fill('??')
  await bind.tap()
  await expect(page.getByRole('status')).toHaveText('邀请码不存在')
  await expect(code).toHaveValue('??')
  await code.fill(inviter.userInfo.spreadCode)
  await bind.tap()
  await expectRoute(page, 'pages/home/home')
  await expect(button(page, '首页')).toHaveAttribute('aria-current', 'page')
  const invited = await inviter.call<UserSpreadLog[]>('/userSpreadLog/selfList')
  expect(invited.map(({ mobile }) => mobile)).toEqual(['139****0004'])

  await page.goto('/#/pagesSub/invite/bill/bill')
  const current = shown(page).locator('.is-current img').first()
  await expect(current).toHaveAttribute('src', /posters2/)
  const strip = shown(page).locator('.bill-strip')
  await strip.evaluate((box) => box.scrollBy({ left: -Number(box.firstElementChild?.clientWidth), behavior: 'instant' }))
  await expect(current, 'swiping back from the first poster shows the last one').toHaveAttribute('src', /posters3/)
})
