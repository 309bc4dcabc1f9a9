import { button, expect, refuse, shown, test, toast } from './app'
import { startLoggedIn } from './session'

test('an error is shown only if the user is waiting for the result', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await refuse(page, '**/userLogoutLog/getStatus')
  await refuse(page, '**/ruleInfo/getById*', '条款正在更新')
  await refuse(page, '**/sysMessage/**', '没有人在等')
  await page.route('**/userSignRecord/**', (route) => route.abort())
  await page.goto('/?again#/pagesSub/setting/setting')
  await expect(button(page, '注销账号')).toBeVisible()
  await page.waitForLoadState('networkidle')
  await expect(toast(page)).toBeHidden()

  await button(page, '注销账号').click()
  await expect(toast(page)).toHaveText('服务器繁忙')
  await expect(toast(page)).toBeHidden()
  await button(page, '用户协议').click()
  await expect(shown(page)).toContainText('条款正在更新')
  await expect(toast(page)).toBeHidden()
})

test('an error after a tap is shown even if the page does not handle it', async ({ page, backend }) => {
  const comment = { commentId: 'c', userId: 'u', userName: '豆豆', content: '它叫什么？', replyCount: 9, praiseCount: 0, isCheck: '1', createDate: '2024-03-05 09:07:00' }
  await page.route('**/commentInfo/list', (route) => route.fulfill({ json: { retCode: '000000', retDesc: '', data: { records: [comment] } } }))
  await refuse(page, '**/commentInfo/getByCommentReplyListOffset')
  await startLoggedIn(page, backend)
  // Chooses a post without a video, because videos open on another page.
  await shown(page).getByRole('article').filter({ hasNot: page.locator('.feed-badge') }).first().click()
  await button(page, /^展开/).click()
  await expect(toast(page)).toHaveText('服务器繁忙')
})
