// @vitest-environment node
import { expect, test } from 'vitest'
import type { ExchangeGoods } from '../src/api/exchange.ts'
import type { GiftInfo } from '../src/api/gift.ts'
import type { CannedSummary } from '../src/api/tin.ts'
import type { UserInfo } from '../src/api/user.ts'
import type { UserExtractLog, UserIncomeLog, UserWallet } from '../src/api/wallet.ts'
import { testBackend } from './testBackend.ts'
import { get, logIn, addAddress } from './testing.ts'

const backend = testBackend()

async function start(mobile: string) {
  const person = await logIn(backend, mobile)
  const { token, request, call } = person
  const money = async () => (await call<UserWallet>('/userWallet/getUserInfo')).catMoney
  const bills = (fields: object = {}) => call<UserIncomeLog[]>('/userIncomeLog/list', { type: -1, pageSize: 100, ...fields })
  /** Starts a recharge of the wallet. Returns the bill for the payment provider, or `retDesc` if the server refuses the amount. */
  const billFor = (yuan: number | string) =>
    get(backend, '/userWallet/recharge', { money: String(yuan), payplatForm: '1' }, token) as Promise<unknown> as Promise<{ retDesc?: string; amount: number; notifyUrl: string }>
  const recharge = async (yuan: number) => notify((await billFor(yuan)).notifyUrl)
  const cashOut = (yuan: number | string) => request('/userExtractLog/extract', { money: yuan, cardUserName: '阿福', cardNum: 'afu@example.com', extractForm: 1 })
  return { ...person, money, bills, billFor, recharge, cashOut }
}
const notify = async (url: string) => (await fetch(url, { method: 'POST' })).status
const cents = (yuan: number) => Math.round(yuan * 100)

test('each payment is credited once, and nobody can withdraw more than they have', async () => {
  const { money, bills, billFor, recharge, cashOut, call } = await start('13966660001')
  const { amount, notifyUrl } = await billFor('64.1')
  expect(amount).toBe(64.1)
  expect(await money()).toBe(0)
  expect(await notify(notifyUrl)).toBe(200)
  expect(await notify(notifyUrl), 'paid twice').toBe(400)
  expect(await money()).toBe(64.1)
  for (const wrong of ['0.09', '-5', '1e3', '12.345', '']) expect((await billFor(wrong)).retDesc, wrong).toMatch(/金额/)

  for (const [yuan, refusal] of [[1.99, '最低2元起提'], [-2, '请输入正确的金额'], [64.11, '余额不足'], [2, '']] as const) {
    expect((await cashOut(yuan)).retDesc, `${yuan}`).toBe(refusal)
  }
  expect(await money()).toBe(62.1)
  await recharge(0.1)
  expect((await bills()).map(({ sort, money: yuan }) => [sort, yuan])).toEqual([[0, 0.1], [1, 2], [0, 64.1]])
  expect(await call<UserExtractLog[]>('/userExtractLog/list')).toMatchObject([{ money: 2 }])
})

test('bills can be filtered by type and time', async () => {
  const { bills } = await start('13800000001')
  const all = await bills()
  const [last = '', first = ''] = [all[2]?.createDate, all[5]?.createDate]
  expect(await bills({ startDate: first, endDate: last })).toEqual(all.slice(2, 6))
  expect((await bills({ type: 6 })).map(({ title }) => title)).toEqual(all.filter(({ title }) => title === '余额充值').map(({ title }) => title))
})

test('the balance always matches the bills, even after many parallel requests', async () => {
  const friend = await logIn(backend, '13800000002')
  const me = await start('13800000001')
  const { request, call, money, bills, recharge, cashOut } = me
  const [home, goods, gifts] = await Promise.all([
    addAddress(me),
    call<ExchangeGoods[]>('/exchangeGoods/listV2', { pageSize: 50 }),
    call<GiftInfo[]>('/giftInfo/list'),
  ])
  const before = { money: await money(), lines: (await bills()).length }
  let moved = 0
  const any = <Item>(items: readonly Item[]) => items[Math.floor(Math.random() * items.length)]
  const acts = {
    sign: () => request('/userSignRecord/sign'),
    draw: () => request('/pointsLuckProbability/luckDraw'),
    exchange: () => request('/exchangeGoods/exchangeV2', { id: any(goods)?.exchangeGoodsId, payType: 2, userAddrId: home }),
    give: () => request('/giftSendLog/send', { toUserId: friend.userInfo.userId, giftId: any(gifts)?.id, payType: 2 }),
    recharge: async () => {
      const status = await recharge(19.99)
      if (status === 200) moved += 1999
    },
    cashOut: async () => {
      const { retDesc } = await cashOut(333.33)
      if (!retDesc) moved -= 33_333
    },
  }
  const order = Array.from({ length: 60 }, () => any(Object.keys(acts) as (keyof typeof acts)[]) ?? 'sign')
  for (let begun = 0; begun < order.length; begun += 6) await Promise.all(order.slice(begun, begun + 6).map((act) => acts[act]()))

  const story = order.join(' ')
  const [own, summary, lines] = await Promise.all([call<{ userInfo: UserInfo }>('/user/getUserInfo'), call<CannedSummary>('/canUpdateLog/getCannedSummary'), bills()])
  expect(own.userInfo.canNumber, story).toBe(summary.totalCount - summary.expendCount)
  expect(own.userInfo.canNumber, story).toBeGreaterThanOrEqual(0)

  const won = lines.slice(0, lines.length - before.lines).filter(({ title }) => title.includes('转盘'))
  expect(cents(await money()), story).toBe(cents(before.money) + moved + won.reduce((sum, { money: yuan }) => sum + cents(yuan), 0))
  expect(cents(await money()), story).toBe(lines.reduce((sum, { sort, money: yuan }) => sum + (sort ? -1 : 1) * cents(yuan), 0))
})
