import type { Page } from '@playwright/test'
import { logIn, post } from '../server/testing'
import { button, delayRequests, dialog, expect, expectRoute, holdRequest, logInOnPage, loseResponse, openRoute, shown, tapInDialog, test, toast, waitUntilStable } from './app'
import { startLoggedIn } from './session'

const consent = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '同意并继续' })

async function askForCode(page: Page, mobile: string) {
  await shown(page).getByPlaceholder('请输入手机号').fill(mobile)
  await button(page, /获取.*验证码/).dblclick()
  await consent(page).dblclick()
}

test('a new user can log in with a code, and stays logged in after a restart', async ({ page, backend }) => {
  const asked: string[] = []
  await page.route(/main\/(login|sms)\//, async (route) => {
    asked.push(new URL(route.request().url()).pathname.replace(/.*\//, ''))
    await new Promise((resolve) => setTimeout(resolve, 300))
    await route.continue()
  })
  await page.goto('/')
  await button(page, '我的').click()
  await button(page, '立即登录').click()
  await button(page, '获取短信验证码').click()
  await expect(page.getByRole('alert')).toHaveText('请输入手机号')
  await askForCode(page, '+86 131 0000 0001')
  await expect(shown(page)).toContainText('已发送验证码至 13100000001')
  expect(asked).toEqual(['isVrCode', 'sendSms'])

  const code = page.getByLabel('验证码', { exact: true })
  await page.keyboard.type('0000')
  await expect(toast(page)).toHaveText('验证码错误')
  await expect(code).toHaveValue('')
  for (const digit of backend.smsCode) await button(page, digit).click()
  await expect(toast(page)).toHaveText('登录成功')
  await expect(shown(page)).toContainText(/宠友\d+/)
  await page.reload()
  await expect(shown(page)).toContainText(/宠友\d+/)
})

test('a user who wants to post a picture can choose it right after logging in', async ({ page, backend }) => {
  await page.goto('/#/pagesSub/topic/index')
  await button(page, /睡姿大赏/).tap()
  await button(page, '发图片').tap()
  await button(page, '立即登录').tap()
  await askForCode(page, '13800000005')
  await expect(shown(page)).toContainText('已发送验证码')
  for (const digit of backend.smsCode) await button(page, digit).tap()
  await page.getByText('从相册选择').waitFor()
  await expectRoute(page, 'pagesSub/release/trend/trend')
})

test('a late response of the previous session does not affect the next user', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  const tokens = new Map<string, string | undefined>()
  page.on('request', (request) => tokens.set(new URL(request.url()).pathname.replace('/api/main', ''), request.headers().token))
  const release = await holdRequest(page, '**/user/getUserInfo?*')

  await button(page, '我的').click()
  await expect(shown(page)).toContainText('林夏')
  await button(page, '设置').click()
  const first = tokens.get('/user/getUserInfo')
  await button(page, '退出登录').click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await button(page, '立即登录').click()
  expect(first).toBeTruthy()
  expect(tokens.get('/login/quit')).toBe(first)

  await askForCode(page, '13800000002')
  await expect(shown(page)).toContainText('已发送验证码')
  await page.keyboard.type(backend.smsCode)
  await expectRoute(page, 'pages/home/home')
  const name = page.locator('.my-name strong')
  await expect(name).toHaveText('阿晨不加班')
  const late = page.waitForEvent('requestfinished', (request) => request.url().includes('/user/getUserInfo'))
  release()
  await late
  await expect(name).toHaveText('阿晨不加班')

  await post(backend, '/login/quit', {}, tokens.get('/user/getUserInfo'))
  await button(page, '首页').click()
  await button(page, '我的').click()
  await expectRoute(page, 'pages/login/login-yzm')
  await page.goBack()
  await expectRoute(page, 'pages/home/home')
  await expect(name).toHaveText('立即登录')
})

test('the next user does not see unsent text of the previous user in any window', async ({ page, context, backend }) => {
  await startLoggedIn(page, backend, '13877770002')
  const other = await context.newPage()
  await other.goto('/#/pagesSub/forum/question/publish')
  const question = shown(other).getByPlaceholder(/请输入问题/)
  await question.fill('前男友的猫归谁？')

  await openRoute(page, 'pagesSub/setting/setting')
  await button(page, '退出登录').tap()
  await tapInDialog(page, '确认')
  await expectRoute(page, 'pages/home/home')
  await openRoute(page, 'pages/login/login-yzm')
  await expectRoute(page, 'pages/login/login-yzm')
  await logInOnPage(page, backend, '13877770003')
  await expect(question).toHaveValue('')
})

test('an open chat stays unread for the next user', async ({ page, backend }) => {
  const [sender, next] = [await logIn(backend, '13877770011'), await logIn(backend, '13877770012')]
  const { userId } = sender.userInfo
  await startLoggedIn(page, backend, '13877770010')
  await openRoute(page, `chatSub/room/single?id=${userId}`)
  await expectRoute(page, 'chatSub/room/single')
  await post(backend, 'im/im/message/send', { id: 'unread', cmd: 11, chatType: 2, msgType: 0, to: next.userInfo.userId, content: 'hi', extras: {} }, sender.token)
  await openRoute(page, 'pages/login/login-yzm')
  await logInOnPage(page, backend, '13877770012')
  await expectRoute(page, 'pages/home/home')
  await waitUntilStable(page.locator('body'))
  expect(await next.call('im/imSession/myList', { startTime: '', pageSize: 20 })).toMatchObject([{ toBizId: userId, unreadCount: 1 }])
})

test('a complaint and an open sheet are kept for the same user, but not for the next one', async ({ page, backend }) => {
  const mobile = '13800000001'
  const friend = await logIn(backend, '13800000002')
  await startLoggedIn(page, backend, mobile)
  await openRoute(page, `chatSub/user/setting?id=${friend.userInfo.userId}`)
  await button(page, /设置备注名/).tap()
  await dialog(page).getByRole('textbox').fill('欠我猫粮的人')
  await openRoute(page, 'pagesSub/complain/index')
  await button(page, '诈骗').tap()
  const complaint = shown(page).getByRole('textbox', { name: '投诉内容' })
  await complaint.fill('他说的猫粮是狗粮')

  await openRoute(page, 'pages/login/login-yzm')
  await logInOnPage(page, backend, mobile)
  await expect(complaint).toHaveValue('他说的猫粮是狗粮')
  await openRoute(page, 'pages/login/login-yzm')
  await logInOnPage(page, backend, '13877770004')
  await expectRoute(page, 'chatSub/user/setting')
  await expect(page.locator('.remark-prompt')).toHaveCount(0)
})

test('a forgotten password can be replaced', async ({ page, backend }) => {
  const mobile = '13800000005'
  await page.goto('/#/pages/login/login-ma')
  await button(page, '忘记密码').click()
  await shown(page).getByPlaceholder('请输入手机号').fill(mobile)
  await button(page, '下一步').dblclick()
  await expect(shown(page)).toContainText('138****0005')
  await page.keyboard.type('000000')
  await expect(toast(page)).toHaveText('验证码错误')
  // Without a network, the code stays in the field, so that the user can send it again.
  await page.route('**/sms/checkCode', (route) => route.abort(), { times: 1 })
  await page.keyboard.type(backend.resetCode)
  await expect(toast(page)).toHaveText('验证失败')
  await button(page, '下一步').click()

  const [password, again] = [shown(page).getByPlaceholder('新密码', { exact: true }), shown(page).getByPlaceholder('确认新密码')]
  for (const [text, repeated, fault] of [
    ['Miao1', '', '密码长度至少为8位'],
    ['miaomiao1', 'miaomiao1', '密码需包含至少三种类型的字符'],
    ['miao 喵喵 1', 'miao', '两次输入的密码不一致'],
  ] as const) {
    await password.fill(text)
    await again.fill(repeated)
    await expect(shown(page).getByRole('alert')).toHaveText(fault)
  }
  await again.fill('miao 喵喵 1')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('密码修改成功')

  await shown(page).getByPlaceholder('请输入手机号').fill(mobile)
  await shown(page).getByPlaceholder('请输入密码').fill('miao 喵喵 1')
  await button(page, '登录/注册').click()
  await consent(page).click()
  await expectRoute(page, 'pages/home/home')
})

test('a user who logs in through WeChat can bind a phone number', async ({ page, backend }) => {
  await page.goto('/#/pages/login/login-plus')
  await button(page, '微信登录').click()
  await consent(page).click()
  await page.getByRole('dialog').getByRole('button', { name: '允许' }).click()
  await expectRoute(page, 'pages/home/home')

  await openRoute(page, 'pagesSub/bindPhone/bindPhone')
  await button(page, '获取短信验证码').click()
  await expect(page.getByRole('alert')).toHaveText('请输入手机号')
  await shown(page).getByPlaceholder('请输入手机号').fill('13100000002')
  await button(page, '获取短信验证码').click()
  await expect(shown(page)).toContainText('秒后重新获取验证码')
  await page.goBack()
  await button(page, '获取短信验证码').click()
  const picture = page.getByAltText('换一张图形码')
  await expect(picture).toBeVisible()
  const before = await picture.getAttribute('src')
  // The phone must offer a keyboard with letters, because a captcha can contain them.
  await expect(shown(page).getByPlaceholder('请输入图形码')).not.toHaveAttribute('inputmode')
  await shown(page).getByPlaceholder('请输入图形码').fill('1')
  await button(page, '获取短信验证码').click()
  await expect(picture).not.toHaveAttribute('src', before ?? '')
  await shown(page).getByPlaceholder('请输入手机号').fill('13100000003')
  await shown(page).getByPlaceholder('请输入图形码').fill('1')
  // The server sends the code and binds the number, but the responses to both requests are lost. So the user must enter the code again.
  await loseResponse(page, '/sms/sendSms')
  await button(page, '获取短信验证码').click()
  await expect(shown(page)).toContainText('验证码已发送至 13100000003')
  await loseResponse(page, '/user/bindMobile')
  await page.keyboard.type(backend.smsCode)
  await expect(toast(page)).toHaveText('绑定失败')
  await page.keyboard.type(backend.smsCode)
  await expect(toast(page)).toHaveText('绑定成功')
  await expectRoute(page, 'pages/home/home')
})

test('a user who deletes their account can see that the request was submitted', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13800000006')
  await openRoute(page, 'pagesSub/setting/setting')
  await delayRequests(page, '**/userLogoutLog/getStatus', 500, 1)
  await button(page, '注销账号').click()
  await page.goBack()
  await page.waitForResponse('**/userLogoutLog/getStatus')
  await page.goForward()
  await button(page, '注销账号').click()
  await button(page, '我理解并同意，仍要注销').click()
  await button(page, '确认注销').click()
  for (let visit = 0; visit < 2; visit++) {
    await expect(shown(page)).toContainText('申请已提交')
    await button(page, '返回').click()
    await expectRoute(page, 'pagesSub/setting/setting')
    await button(page, '注销账号').click()
  }
})

test('a user who goes back early still sees that the deletion of the account was requested', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13800000007')
  await openRoute(page, 'pagesSub/destroy/step2')
  await delayRequests(page, '**/userLogoutLog/apply', 500, 1)
  await button(page, '确认注销').click()
  await page.goBack()
  await expect(toast(page)).toHaveText('注销申请已提交')
  await expectRoute(page, 'pages/home/home')
})

test('a mini-program tries to log in three times if the server is busy', async ({ page }) => {
  await page.addInitScript(() => (globalThis.phoneSettings = { isMiniProgram: true }))
  let left = 5
  let asked = 0
  await page.route('**/login/code2SessionV2', (route) => {
    asked += 1
    return left-- > 0 ? route.fulfill({ json: { retCode: '100002', retDesc: '系统繁忙' } }) : route.continue()
  })
  await page.goto('/#/pages/accreditUserInfo/index')
  const logIn = async () => {
    await button(page, '立即登录').click()
    await page.getByRole('dialog').getByRole('button', { name: '允许' }).click()
  }
  await logIn()
  await expect(toast(page)).toHaveText('当前人数过多，请重试')
  expect(asked).toBe(3)
  await logIn()
  await expectRoute(page, 'pages/home/home')
  expect(asked).toBe(6)
})
