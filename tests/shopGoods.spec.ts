import type { Page } from '@playwright/test'
import { get, logIn, post, addAddress } from '../server/testing'
import type { Product, ProductCard, ProductSku } from '../src/api/goods'
import type { ShopProduct, ShopProductRow } from '../src/api/shopGoods'
import { createDetail, type SpecNode } from '../src/pagesSub/goods/specBus'
import { type Backend, button, card, delayRequests, dialog, expect, photo, pickFiles, shown, tapInDialog, test, toast } from './app'
import { storedText, startLoggedIn } from './session'

const manage = async (page: Page, name: string, action: string) => {
  await button(page, `管理${name}`).tap()
  await tapInDialog(page, action)
}

/** Creates new specs, such as colour, or new values of a spec. The dialog must be open. */
async function addValues(page: Page, noun: string, ...words: string[]) {
  for (const word of words) {
    await dialog(page).getByRole('searchbox').fill(word)
    await tapInDialog(page, `新建该${noun}`)
    await expect(dialog(page)).toContainText(`新建${noun}${word}`)
  }
}

async function addSpec(page: Page, name: string, ...values: string[]) {
  await button(page, '添加规格').tap()
  await addValues(page, '规格名', name)
  await dialog(page).getByRole('radio', { name }).tap()
  await expect(dialog(page)).toContainText('选择规格值')
  await addValues(page, '规格值', ...values)
  await tapInDialog(page, '保存')
  await expect(button(page, /^规格值/).last()).toContainText(values.join(';'))
}

async function setMany(page: Page, values: Record<string, string>) {
  await button(page, '批量设置').tap()
  for (const [label, text] of Object.entries(values)) await dialog(page).getByLabel(label).fill(text)
  await tapInDialog(page, '确认')
  await expect(page.getByRole('dialog')).toHaveCount(0)
}

/** Returns all variants of the goods, including those that are sold out. */
const variantsOf = async (backend: Backend, productId = '') => (await post<ProductSku[]>(backend, 'mall/productSku/getBySkuKeyIdList', { productId })).data

test('a seller can offer goods with several variants', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13800000009')
  await page.goto('/#/pagesSub/goods/cabinet')
  await button(page, '发布商品').tap()
  await shown(page).getByRole('textbox', { name: '请输入商品名' }).fill('草编小窝')
  await pickFiles(page, ['server/world/still-toys.webp', photo], button(page, /^添加/), dialog(page).getByRole('button', { name: '图片' }))
  await button(page, /商品分类/).tap()
  await tapInDialog(page, '小宠')
  await dialog(page).getByRole('radio').first().tap()
  await shown(page).getByLabel('运费').fill('6。5元')
  await expect(shown(page).getByLabel('运费')).toHaveValue('6.5')

  await shown(page).getByRole('switch', { name: '多规格' }).tap()
  await button(page, /商品规格/).tap()
  await addSpec(page, '编法', '平编', '绞编')
  await addSpec(page, '大小', '仓鼠')
  await button(page, '保存').tap()
  await expect(toast(page)).toContainText('请设置规格明细')
  await button(page, /规格明细/).tap()
  await setMany(page, { '售价（元）': '25', 库存: '9' })
  await shown(page).getByLabel('售价（元）').last().fill('32')
  // The phone may close the app while the seller uses another app, for example to look up a price. So the form must already be stored.
  await expect.poll(() => storedText(page)).toContain('"price":"32"')
  await page.reload()
  await tapInDialog(page, '确定')
  await button(page, /商品规格/).tap()
  await button(page, '保存').tap()

  await button(page, /商品详情/).tap()
  await shown(page).getByRole('textbox').fill('晒过太阳')
  await button(page, '保存').tap()
  await button(page, /商品详情.*已添加/).tap()
  await shown(page).getByRole('textbox').fill('晒过三天太阳')
  await expect.poll(() => storedText(page)).toContain('晒过三天太阳')
  await page.reload()
  await tapInDialog(page, '确定')
  await button(page, '上架出售').tap()
  await expect(toast(page)).toContainText('保存成功')
  await expect(shown(page).getByRole('article').first()).toHaveText(/草编小窝.*¥25.*库存: 18/)

  const [card] = await call<ProductCard[]>('mall/product/search', { productName: '草编小窝' })
  const { data: goods } = await get<Omit<Product, 'subimages'> & { subimages: string }>(backend, 'mall/product/getById', { id: card?.id ?? '' })
  expect(goods).toMatchObject({ price: 25, postage: 6.5, detail: '<p>晒过三天太阳</p>' })
  expect(JSON.parse(goods.subimages)).toMatchObject([{ type: 'img', mediaUrl: goods.mainimage, width: 720 }, { type: 'img' }])
  expect(await variantsOf(backend, card?.id)).toMatchObject([
    { groupSpace: '编法:平编;大小:仓鼠', price: 25, stock: 9 },
    { groupSpace: '编法:绞编;大小:仓鼠', price: 32, stock: 9 },
  ])
})

test('adding a variant does not change the price or stock of the others', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13800000010')
  const own = await call<ShopProductRow[]>('mall/product/myProductList')
  const offers = await Promise.all(own.map(async ({ id, name }) => ({ id, name, kinds: await variantsOf(backend, id) })))
  const offer = offers.find(({ kinds }) => kinds.length && kinds.every(({ groupKeyId, stock }) => stock && !groupKeyId.includes('_')))
  if (!offer) throw new Error(`No goods in stock have variants of a single spec: ${JSON.stringify(offers)}`)
  const { id, name, kinds } = offer
  const [spec = ''] = kinds[0]?.groupSpace.split(':') ?? []

  await page.goto('/#/pagesSub/goods/cabinet')
  const row = card(page, name)
  await manage(page, name, '编辑')
  await expect(button(page, /商品规格/)).toBeVisible()
  const buyer = await logIn(backend, '13944450011')
  await buyer.call('mall/order/createOrder', { shoppingId: await addAddress(buyer), productList: [{ productId: id, productSkuId: kinds[0]?.id, quantity: 1 }] })
  await button(page, /商品规格/).tap()
  await button(page, /^规格值/).tap()
  // The seller saves before the server has created the new value.
  await delayRequests(page, '**/productGroupVal/addMy', 1000)
  await dialog(page).getByRole('searchbox').fill('特大号')
  await tapInDialog(page, '新建该规格值')
  await tapInDialog(page, '保存')
  await expect(button(page, /规格明细/)).toContainText('请选择')
  await button(page, /规格明细/).tap()
  await button(page, spec).tap()
  await dialog(page).getByRole('radio', { name: '特大号' }).tap()
  await setMany(page, { '售价（元）': '799', 库存: '3' })
  await button(page, '保存').tap()
  await expect(button(page, /规格明细/)).toContainText('已设置')
  await button(page, '保存').tap()
  await expect(button(page, /商品规格/)).toBeVisible()
  await button(page, '保存').tap()
  await expect(row).toBeVisible()
  const [sold, ...others] = kinds
  expect(await variantsOf(backend, id)).toMatchObject([{ ...sold, stock: Number(sold?.stock) - 1 }, ...others, { groupSpace: `${spec}:特大号`, price: 799, stock: 3 }])

  await manage(page, name, '下架')
  await expect(row).toContainText('下架')
  expect(await call<ProductCard[]>('mall/product/search', { productName: name })).toEqual([])
  await manage(page, name, '删除')
  await tapInDialog(page, '确定')
  await expect(toast(page)).toContainText('删除成功')
  await expect(row).toHaveCount(0)
})

test('goods with 8000 variants can be edited quickly', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13800000010')
  const make = async (value: string): Promise<SpecNode> => {
    const id = await call<string>('mall/productGroupKey/addMy', { name: value })
    const names = Array.from({ length: 20 }, (_, place) => `${value}${place + 1}`)
    return { id, value, leaf: await Promise.all(names.map(async (name) => ({ id: await call<string>('mall/productGroupVal/addMy', { groupKeyId: id, name }), value: name }))) }
  }
  const specs = [await make('款'), await make('码'), await make('色')]
  const [first] = await call<ShopProductRow[]>('mall/product/myProductList')
  if (!first) throw new Error('The shop has no goods')
  const goods = await call<ShopProduct>('mall/product/getByIdDeta', { id: first.id })
  await call('mall/product/update', { ...goods, skuList: createDetail(specs, { price: 9, stock: 1 }) })

  await page.goto('/#/pagesSub/goods/cabinet')
  await manage(page, first.name, '编辑')
  await button(page, /商品规格/).tap()
  await button(page, /规格明细/).tap()
  const price = shown(page).getByLabel('售价（元）').first()
  await expect(price).toHaveValue('9')
  expect(await shown(page).getByRole('textbox').count()).toBeLessThan(60)

  // Measures the processor time of the page in seconds. Unlike the real time, it doesn't depend on other programs on the computer.
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  const worked = async () => (await devtools.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')?.value ?? NaN
  const before = await worked()
  await price.fill('10')
  await button(page, '批量设置').tap()
  await dialog(page).getByLabel('售价（元）').fill('12.5')
  await tapInDialog(page, '确认')
  await expect(price).toHaveValue('12.5')
  expect((await worked()) - before).toBeLessThan(1)
})
