import type { Locator } from '@playwright/test'
import { logIn, publish } from '../server/testing'
import type { ExchangeGoodsLog } from '../src/api/exchange'
import type { PrizePool } from '../src/api/lottery'
import { button, card, delayRequests, expect, expectRoute, fillAddress, loseResponse, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

test('the task centre does the daily check-in, and pays each reward once', async ({ page, backend }) => {
  const mobile = '13988880001'
  await publish(await logIn(backend, mobile), { content: '第一天上班，猫不同意' })
  await startLoggedIn(page, backend, mobile)
  await page.goto('/#/pages/my/my-old?role=buyer')
  // The user leaves the page and returns before the response to the check-in arrives.
  const signing = '**/userSignRecord/sign'
  await delayRequests(page, signing, 2000)
  const sent = page.waitForRequest(signing)
  await button(page, /^签到/).tap()
  await sent
  await page.goBack()
  await button(page, /^签到/).tap()
  await expect(toast(page)).toContainText('签到成功')
  await expect(shown(page)).toContainText('已连续签到1天')
  await expect(shown(page).getByRole('status')).toHaveText('20g')

  const task = (name: string) => card(page, name)
  await loseResponse(page, '/taskInfo/receive')
  await task('发布动态（1/1）').getByRole('button', { name: '领奖励' }).tap()
  await expect(task('发布动态').getByRole('button')).toHaveText('已完成')
  await expect(shown(page).getByRole('status')).toHaveText('70g')

  await task('评论动态（0/3）').getByRole('button', { name: '去完成' }).tap()
  await expectRoute(page, 'pages/home/home')
  await expect(button(page, '社区')).toHaveAttribute('aria-current', 'page')

  await page.goto('/#/pages/my/my-old?role=buyer')
  await expect(button(page, '已签到')).toBeVisible()
  const tomorrow = { sign: false, canVal: 30 }
  await page.route('**/userSignRecord/isSign*', (route) => route.fulfill({ json: { retCode: '000000', retDesc: '', data: tomorrow } }))
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(button(page, '签到 30+')).toBeVisible()
})

test('the daily check-in works even if the app has been open since yesterday', async ({ page, backend }) => {
  await page.route('**/userSignRecord/isSign*', (route) => route.fulfill({ json: { retCode: '000000', data: { sign: true } } }))
  await startLoggedIn(page, backend, '13988880002')
  await page.goto('/#/pagesSub/task/task')
  await expect(toast(page)).toContainText('签到成功')
  await expect(shown(page)).toContainText('已连续签到1天')

  // On the next morning, the page is still open. The network comes back a moment after the user.
  await page.route('**/userSignRecord/mySignReward', (route) => route.fulfill({ json: { retCode: '000000', data: { evenDay: 1, isSign: false, date: [] } } }))
  await page.route('**/userSignRecord/mySignReward', (route) => route.abort(), { times: 1 })
  const signing = page.waitForRequest('**/userSignRecord/sign')
  await page.evaluate(() => {
    document.dispatchEvent(new Event('visibilitychange'))
    setInterval(() => dispatchEvent(new Event('online')), 200)
  })
  await signing
})

test('the prize wheel stops on the prize that was won', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13800000002')
  await page.goto('/#/pagesSub/lottery/lottery')
  const drawing = button(page, /抽一次/)
  await page.route('**/luckDraw', (route) => route.fulfill({ json: { retCode: '300010', retDesc: '罐头不足' } }), { times: 1 })
  await drawing.tap()
  await expect(page.getByRole('dialog')).toContainText('您的罐头不足，请赚取后抽奖')
  await tapInDialog(page, '我知道了')

  await loseResponse(page, '/luckDraw')
  await drawing.tap()
  await expect(toast(page)).toContainText('没有收到抽奖结果')
  await expect(drawing).toBeEnabled()
  const pool = await call<PrizePool>('/pointsLuckProbability/prizePool')
  await expect(drawing).toHaveText(pool.freeNum ? '免费抽一次' : '罐头抽一次(30g)')

  await drawing.tap()
  await expect(drawing).toBeDisabled()
  const prize = page.getByRole('dialog').getByRole('heading')
  await expect(prize).toBeVisible()
  const won = shown(page).locator('.is-lit')
  await expect(won).toHaveText((await prize.textContent()) ?? '')
  const placeOf = async (part: Locator) => Object.values((await part.boundingBox()) ?? {}).map(Math.round)
  expect(await placeOf(shown(page).locator('.turntable-light'))).toEqual(await placeOf(won))
  await tapInDialog(page, '继续抽奖')
  await expect(won).toHaveCount(0)
  await expect(drawing).toBeEnabled()
})

test('exchanging cans for goods is charged once, and the goods are sent to the chosen address', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend)
  const exchangedGoods = async () => (await call<ExchangeGoodsLog[]>('/exchangeGoodsLog/myList')).map(({ goodsName }) => goodsName)
  const before = await exchangedGoods()
  await page.goto('/#/pagesSub/exchange/index')
  await button(page, /会响的布老鼠/).tap()
  const begin = async () => {
    await button(page, '立即兑换').tap()
    await tapInDialog(page, '确定')
    await expect(button(page, /梧桐里/)).toBeVisible()
  }
  await begin()
  await page.goBack()
  await begin()
  // A tap on an address completes the exchange. So the app must not select a new address by itself. In the first round, the user goes back
  // before the address is saved.
  for (const isLeft of [true, false]) {
    await button(page, '新建地址').tap()
    await fillAddress(page, isLeft ? '槐树街3号' : '槐树街4号')
    const adding = '**/userReceiveAddr/add'
    await delayRequests(page, adding, 1000, 1)
    const sent = page.waitForRequest(adding)
    await button(page, '保存').tap()
    await sent
    if (isLeft) await page.goBack()
    await expect(button(page, isLeft ? /槐树街3号/ : /槐树街4号/)).toBeVisible()
  }
  await expectRoute(page, 'pagesSub/address/address')
  await loseResponse(page, '/exchangeGoods/exchangeV2')
  await button(page, /梧桐里/).tap()
  await tapInDialog(page, '查看订单')
  await button(page, /会响的布老鼠/).tap()
  await expect(shown(page)).toContainText('未发货')
  await expect(shown(page)).toContainText('上海市徐汇区梧桐里12号302室')
  expect(await exchangedGoods()).toEqual(['会响的布老鼠', ...before])
})

test('an exchange of cans for goods is not repeated if its result is unknown, even after a restart', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13800000005')
  const exchangeCount = async () => (await call<ExchangeGoodsLog[]>('/exchangeGoodsLog/myList')).length
  const before = await exchangeCount()
  await page.goto('/#/pagesSub/exchange/index')
  await button(page, /会响的布老鼠/).tap()
  const take = async () => {
    await button(page, '立即兑换').tap()
    await tapInDialog(page, '确定')
    await shown(page).locator('.address-row').first().tap()
  }
  // The server processes the exchange, but the app is closed before the response arrives.
  await page.route('**/exchangeGoods/exchangeV2', (route) => void route.fetch(), { times: 1 })
  await take()
  await expect.poll(exchangeCount).toBe(before + 1)
  const balance = /\/user\/getUserInfo/
  await page.route(balance, (route) => route.abort())
  await page.reload()
  await take()
  await expect(toast(page), 'while the balance is unknown').toContainText('上一笔可能已经成功，请先查看记录')
  await expect(toast(page)).toHaveCount(0)
  await page.unroute(balance)
  await take()
  await expect(toast(page), 'after the balance shows that the cans were charged').toContainText('上一笔可能已经成功，请先查看记录')
  expect(await exchangeCount()).toBe(before + 1)
})

test('the page about the cans of the user lists income and expenses', async ({ page, backend }) => {
  const balance = shown(page).locator('.balance-head strong')
  const bills = shown(page).locator('.balance-row')
  await startLoggedIn(page, backend)
  await page.goto('/#/pages/my/my-old?role=buyer')
  await button(page, '我的罐头').tap()
  await expect(balance).toHaveText(/x [\d.]+k?g/)
  await expect(bills.first()).toContainText(/\d+g/)
  await shown(page).getByRole('tab', { name: '消耗明细' }).tap()
  await expect(bills.first()).toContainText(/送给|兑换|抽奖|悬赏/)
  await button(page, '赚取罐头').tap()
  await expectRoute(page, 'pagesSub/task/task')

  await page.goto('/#/pages/my/my')
  await button(page, '创作中心').tap()
  await expect(balance).toHaveText(/^\d+$/)
  await shown(page).locator('.creation-part > button').first().tap()
  await expectRoute(page, 'pagesSub/lottery/lottery')
})
