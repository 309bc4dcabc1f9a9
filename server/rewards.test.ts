// @vitest-environment node
import { expect, test } from 'vitest'
import type { ArticleInfo } from '../src/api/article.ts'
import type { ExchangeGoods, ExchangeGoodsLog } from '../src/api/exchange.ts'
import type { PrizePool } from '../src/api/lottery.ts'
import type { PetInfo } from '../src/api/pet.ts'
import type { SignWeek, TaskInfo } from '../src/api/task.ts'
import type { UserInfo } from '../src/api/user.ts'
import { prizes } from './seed/prizes.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, addAddress, tryAs } from './testing.ts'
import { timeText } from './times.ts'

const backend = testBackend()

async function start(mobile: string) {
  const person = await logIn(backend, mobile)
  return { ...person, cans: async () => (await person.call<{ userInfo: UserInfo }>('/user/getUserInfo')).userInfo.canNumber }
}

test('the daily check-in works once a day and pays the announced reward', async () => {
  const { request, call, cans } = await start('13800000002')
  const today = (new Date().getDay() + 6) % 7
  const before = await call<SignWeek>('/userSignRecord/mySignReward')
  const [had, promised] = [await cans(), before.date[today]?.signReward ?? 0]
  await call('/userSignRecord/sign')
  expect((await request('/userSignRecord/sign')).retDesc).toBe('今天已经签到过了')
  expect(await cans()).toBe(had + promised)
  const after = await call<SignWeek>('/userSignRecord/mySignReward')
  expect(after).toMatchObject({ evenDay: before.evenDay + 1, isSign: true })
  expect(after.date.map(({ signReward }) => signReward)).toEqual(before.date.map(({ signReward }) => signReward))
  expect(after.date[today]?.signStatus).toBe(true)
})

test('a task is rewarded once, and only after it is done', async () => {
  const { request, call, cans } = await start('13977770001')
  const find = async () => (await call<TaskInfo[]>('/taskInfo/myTask')).find(({ name }) => name === '发布动态')
  const id = (await find())?.id
  expect((await request('/taskInfo/receive', { id })).retDesc).toBe('任务还没有完成')
  await call('/dynamicInfo/add', { content: '猫在键盘上走了一遍' })
  expect(await find()).toMatchObject({ progress: 1, targetNum: 1, confirm: false })
  const replies = await Promise.all([request('/taskInfo/receive', { id }), request('/taskInfo/receive', { id })])
  expect(replies.map(({ retDesc }) => retDesc).sort()).toEqual(['', '奖励已经领取过了'])
  expect(await cans()).toBe(50)
  expect(await find()).toMatchObject({ confirm: true })
})

test('a diary record with a future date does not count for a task', async () => {
  const { call } = await start('13977770010')
  await call('/petInfo/add', { petName: '豆包', avatarUrl: '/a.jpg', varietyType: '家猫', weight: 4000, birthDate: '2024-01-01', homeDate: '2024-03-01' })
  const [pet] = (await call<{ list: PetInfo[] }>('/petInfo/list')).list
  const write = (recordDate: string) => call('/petRecord/add', { petId: pet?.petId, type: '随手记', tag: '随手记', recordDate, content: '睡了一天' })
  await write('2099-01-01 08:00:00')
  await write(timeText())
  expect((await call<TaskInfo[]>('/taskInfo/myTask')).find(({ name }) => name === '记录养育')).toMatchObject({ progress: 1 })
})

test('deleting an article takes its reward back, but the balance stays at or above zero', async () => {
  const { call, cans, userInfo } = await start('13977770009')
  const publish = (title: string) => call('/articleInfo/add', { title, content: '左脚', coverImage: {} })
  const erase = async () => call('/articleInfo/delete', { ids: (await call<ArticleInfo[]>('/articleInfo/userList', { userId: userInfo.userId }))[0]?.articleId })
  await publish('拖鞋')
  expect(await cans()).toBe(120)
  await erase()
  expect(await cans()).toBe(0)
  await publish('袜子')
  await call('/questionInfo/add', { title: '猫为什么喜欢袜子？', content: '', mediaData: [], bounty: 50, type: '付积分' })
  await erase()
  expect(await cans()).toBe(0)
})

test('the prize wheel uses up the free draws before it takes cans', async () => {
  const { request, call, cans } = await start('13977770002')
  const free = async () => (await call<PrizePool>('/pointsLuckProbability/prizePool')).freeNum
  expect(await free()).toBe(1)
  while ((await free()) || (await cans()) >= 30) {
    const [freeBefore, had] = [await free(), await cans()]
    const { id } = await call<{ id: string }>('/pointsLuckProbability/luckDraw')
    expect(prizes.map(({ info }) => info.id)).toContain(id)
    const won = { draws: 0, grams: 0, ...prizes.find(({ info }) => info.id === id)?.gain }
    expect(await free()).toBe(Math.max(freeBefore - 1, 0) + won.draws)
    expect(await cans()).toBe(had - (freeBefore ? 0 : 30) + won.grams)
  }
  expect(await request('/pointsLuckProbability/luckDraw')).toMatchObject({ retCode: '300010' })
})

test('exchanging cans for goods requires enough cans, goods in stock and an address of the user', async () => {
  const [owner, stranger] = [await start('13800000004'), await start('13977770003')]
  const all = await owner.call<ExchangeGoods[]>('/exchangeGoods/listV2', { pageSize: 50 })
  const idOf = (name: string) => all.find(({ goodsName }) => goodsName === name)?.exchangeGoodsId
  const order = { id: idOf('去浮毛梳'), payType: 2, userAddrId: await addAddress(owner, { address: '桥头小卖部' }) }
  expect((await stranger.request('/exchangeGoods/exchangeV2', order)).retDesc).toBe('该收货地址不存在')
  expect((await owner.request('/exchangeGoods/exchangeV2', { ...order, id: idOf('软皮铃铛项圈') })).retDesc).toBe('该商品已经兑完了')
  expect((await owner.request('/exchangeGoods/exchangeV2', { ...order, id: idOf('透气外出包') })).retDesc).toBe('积分不足')

  const had = await owner.cans()
  const id = await owner.call<string>('/exchangeGoods/exchangeV2', order)
  expect(await owner.cans()).toBe(had - 960)
  expect(await owner.call<ExchangeGoodsLog[]>('/exchangeGoodsLog/myList')).toMatchObject([{ id, goodsName: '去浮毛梳', price: 960, address: '桥头小卖部' }])
  const read = (token: string) => post(backend, '/exchangeGoodsLog/byIdInfo', { id }, token)
  expect(await tryAs({ owner: owner.token, stranger: stranger.token }, read)).toEqual({ owner: 'ok', stranger: '该兑换记录不存在' })

  // In the demo data, this user has exchanged cans for goods twice. The older parcel is already shipped, the latest isn't.
  const logs = await (await start('13800000001')).call<ExchangeGoodsLog[]>('/exchangeGoodsLog/myList')
  expect(logs.map(({ logisticsNum }) => Boolean(logisticsNum))).toEqual([false, true])
})
