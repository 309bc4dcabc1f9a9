// @vitest-environment node
import { rmSync } from 'node:fs'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Regeocode } from '../src/api/address.ts'
import type { ShopInfo } from '../src/api/shop.ts'
import type { LoginReply } from '../src/api/user.ts'
import { names, type Name } from './seed/names.ts'
import { get, logIn, newFolder, post, startBackend, tryAs, type Backend, type Path } from './testing.ts'

const folder = newFolder()
let backend: Backend
/** In the order of their rights. */
let people = { seller: '', rival: '', buyer: '', guest: '' }
type Person = keyof typeof people

const ask = <Data>(path: Path, fields: object = {}, who: Person = 'seller') => post<Data>(backend, path, fields, people[who])
const tell = async <Data>(path: Path, fields: object = {}, who: Person = 'seller') => (await ask<Data>(path, fields, who)).data
const enter = (name: Name) => logIn(backend, `138000000${String(names.indexOf(name) + 1).padStart(2, '0')}`)
let shop: ShopInfo

beforeAll(async () => {
  backend = await startBackend(folder)
  const [seller, rival, buyer] = [await enter('doudou'), await enter('kiki'), await logIn(backend, '13000000000')]
  people = { seller: seller.token, rival: rival.token, buyer: buyer.token, guest: '' }
  shop = await tell('mall/shopInfo/getUpdateDetail', { id: seller.shopInfo?.id })
})
afterAll(async () => {
  await backend.stop()
  rmSync(folder, { recursive: true })
})

const own = async (who: Person) => (await get<Pick<LoginReply, 'shopInfo'>>(backend, '/user/getUserInfo', {}, people[who])).data.shopInfo

test('whoever applies for a shop has one, sells nothing before it has passed, and opens no second', async () => {
  expect(await own('buyer')).toBeUndefined()
  const form = { ...shop, shopName: '阿福手作', imgUrlList: [{ type: 5, mediaUrl: shop.shopLogo }] }
  const made = await tell<ShopInfo>('mall/shopInfo/applyShop', form, 'buyer')
  expect(made).toMatchObject({ shopStatus: -1, shopName: '阿福手作', shopPhotosList: form.imgUrlList })
  expect(await own('buyer')).toEqual(made)
  expect((await ask('mall/shopInfo/getPortalShopInfo', { id: made.id })).retDesc).toBe('该店铺不存在或已关闭')
  expect((await ask('mall/shopInfo/applyShop', form, 'buyer')).retDesc).toBe('您已经开过店铺了')
})

test.each([
  ['a place in a city', '120.148,30.246', '浙江省杭州市西湖区西湖', { province: '浙江省', city: '杭州市', district: '西湖区', adcode: '330106' }],
  ['a point in a city that is a province', '121.441,31.2', '上海市徐汇区徐家汇公园附近', { province: '上海市', city: [], district: '徐汇区', adcode: '310104' }],
])('the map tells the district of %s', async (_, location, formatted_address, addressComponent) => {
  const reply = await fetch(`${backend.address}/api/amap/v3/geocode/regeo?key=0&location=${location}`)
  expect(((await reply.json()) as { regeocode: Regeocode }).regeocode).toEqual({ formatted_address, addressComponent })
})

test.each<[Path, () => object | Promise<object>, string]>([
  ['mall/shopInfo/update', () => ({ ...shop, intro: '猫也识字' }), '只能修改自己的店铺'],
])('%s is for the seller alone', async (path, prepare, refusal) => {
  const fields = await prepare()
  const told = await tryAs(people, (token) => post(backend, path, fields, token))
  expect(told).toEqual({ seller: 'ok', rival: refusal, buyer: refusal, guest: '登录已失效，请重新登录' })
})
