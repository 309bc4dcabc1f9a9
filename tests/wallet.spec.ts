import type { Page } from '@playwright/test'
import type { UserExtractLog, UserWallet } from '../src/api/wallet'
import { type Backend, button, expect, loseResponse, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const balance = (page: Page) => shown(page).locator('.balance-head strong')
const bills = (page: Page) => shown(page).locator('.balance-row')

/** Opens the wallet of a new user, which is empty. */
async function start(page: Page, backend: Backend, mobile: string) {
  const { call } = await startLoggedIn(page, backend, mobile)
  await page.goto('/#/pages/my/my')
  await button(page, '钱包').tap()
  await expect(balance(page)).toHaveText('¥0.00')
  return { money: async () => (await call<UserWallet>('/userWallet/getUserInfo')).catMoney, payouts: () => call<UserExtractLog[]>('/userExtractLog/list') }
}

test('the balance grows only by payments that succeeded', async ({ page, backend }) => {
  const { money } = await start(page, backend, '13955550001')
  await button(page, '充值').tap()
  await button(page, '立即充值').tap()
  await expect(page.getByRole('dialog')).toContainText(/支付宝支付.*¥100\.00/)
  await tapInDialog(page, '取消')
  await expect(toast(page)).toContainText('未能完成充值')

  const typed = shown(page).getByPlaceholder('请输入金额')
  for (const [amount, fault] of [['', '请选择或输入充值金额'], ['0.09', '最少充值金额为0.1元'], ['012', '金额错误'], ['12.', '金额错误'], ['12.345', '金额错误']] as const) {
    await typed.fill(amount)
    await button(page, '立即充值').tap()
    await expect(toast(page)).toContainText(fault)
  }
  await typed.fill('64。1')
  await shown(page).getByRole('radio', { name: '微信' }).tap()
  await button(page, '立即充值').tap()
  await expect(page.getByRole('dialog')).toContainText(/微信支付.*¥64\.10/)
  // The payment succeeds, but the wallet fails to load afterwards.
  await page.route('**/userWallet/getUserInfo', (route) => route.abort(), { times: 1 })
  await tapInDialog(page, '确认支付')
  await expect(toast(page)).toContainText('充值成功')
  await expect(bills(page)).toHaveText([/余额充值.*\+?64\.10/])
  expect(await money()).toBe(64.1)
})

test('a withdrawal is made once, even if the response is lost', async ({ page, backend }) => {
  const { money, payouts } = await start(page, backend, '13955550002')
  await button(page, '充值').tap()
  await button(page, '立即充值').tap()
  await tapInDialog(page, '确认支付')
  await expect(balance(page)).toHaveText('¥100.00')

  await button(page, '提现').tap()
  await button(page, '全部').tap()
  const amount = shown(page).getByPlaceholder('最低2元起提')
  await expect(amount).toHaveValue('100')
  await amount.fill('35.9')
  await button(page, '确定提现').tap()
  await expect(toast(page)).toContainText('持卡人姓名不能为空')
  await shown(page).getByRole('textbox', { name: '支付宝账号' }).fill('afu@example.com')
  await shown(page).getByRole('textbox', { name: '支付宝名称' }).fill('阿福')
  await button(page, '确定提现').tap()
  await tapInDialog(page, '取消')
  expect(await payouts()).toEqual([])
  await loseResponse(page, '/userExtractLog/extract')
  await button(page, '确定提现').tap()
  // The Enter key must not open the dialog a second time.
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog')).toContainText(/afu@example\.com.*阿福.*¥35\.90/)
  await tapInDialog(page, '确定')
  await expect(toast(page)).toContainText('操作成功')
  await expect(balance(page)).toHaveText('¥64.10')
  await expect(bills(page)).toHaveText([/提现到支付宝/, /余额充值/])
  expect(await money()).toBe(64.1)
  expect(await payouts()).toHaveLength(1)

  await page.goto('/#/pagesSub/wallet/detail?type=1')
  await expect(bills(page)).toHaveText([/提现到支付宝.*¥35\.90/])
  await shown(page).getByRole('tab', { name: '收支明细' }).tap()
  await expect(bills(page)).toHaveCount(2)
  await button(page, '筛选').tap()
  await page.locator('.van-calendar__header-action').nth(1).tap()
  const days = page.getByRole('gridcell')
  await days.getByText('3', { exact: true }).tap()
  await days.getByText('5', { exact: true }).tap()
  await tapInDialog(page, '确定')
  await expect(shown(page)).toContainText(/-03 至 .*-05.*暂无数据/)
})
