import { button, expect, expectRoute, shown, test, toast } from './app'
import { startLoggedIn } from './session'

test('a request for certification must be complete, and the page shows why the previous request was rejected', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13922220004')
  await page.route('**/authInfo/isAuth', (route) => route.fulfill({ json: { retCode: '000000', data: { isAuth: 2, reason: ' 公司官网打不开 ' } } }))
  await page.goto('/#/pagesSub/certificate/index?type=1')
  await expect(shown(page)).toContainText('审核未通过结果: 公司官网打不开')
  const filled = { 机构名称: '有家救助', 公司负责人: '周敏', 公司官网: 'https://home.example', 联系方式: '021-5555', 机构地址: '上海市', 邮箱: 'a@home.example', 认证描述: '救助流浪动物' }
  for (const [label, text] of Object.entries(filled)) {
    await button(page, '提交').tap()
    await expect(toast(page)).toHaveText(`${label.replace('机构地址', '公司地址')}不能为空`)
    await shown(page).getByRole('textbox', { name: label }).fill(text)
  }
  const sent = page.waitForRequest('**/authInfo/add')
  await button(page, '提交').tap()
  expect((await sent).postDataJSON()).toEqual({ authType: 2, name: '有家救助', truename: '周敏', link: 'https://home.example', mobile: '021-5555', address: '上海市', email: 'a@home.example', authDesc: '救助流浪动物' })
  await expect(page.getByText('提交成功~')).toBeVisible()
  await expectRoute(page, 'pages/home/home')
})
