import type { Page } from '@playwright/test'
import { post } from '../server/testing'
import type { ProductCard, ProductSku } from '../src/api/goods'
import { button, expect, expectRoute, shown, test, toast } from './app'
import { startLoggedIn } from './session'

const sheet = (page: Page) => page.getByRole('dialog').last()
const choice = (page: Page, name: string) => sheet(page).getByRole('button', { name, exact: true })
const prices = (page: Page) => shown(page).locator('.cabinet .price')
const food = '鸡肉冻干双拼全价猫粮'

async function findGoods(backend: { address: string }, productName: string): Promise<ProductCard> {
  const { data } = await post<ProductCard[]>(backend, 'mall/product/search', { productName })
  const found = data.find(({ name }) => name === productName)
  if (!found) throw new Error(`Nobody sells ${productName}`)
  return found
}

/** Changes the stock in the server's responses: 0 for the first variant of each product, 5 for all others. */
async function sellOutFirst(page: Page) {
  await page.route('**/productSku/getBySkuKeyIdList', async (route) => {
    const { data, ...envelope } = (await (await route.fetch()).json()) as { data: ProductSku[] }
    await route.fulfill({ json: { ...envelope, data: data.map((sku, place) => ({ ...sku, stock: place ? 5 : 0 })) } })
  })
}

test('the goods of a category can be sorted by price', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13944450001')
  await button(page, /^商城/).tap()
  await button(page, /^全部分类/).tap()
  await button(page, '狗狗').tap()
  await button(page, '狗粮').tap()
  await expect(button(page, /狗粮.*¥/).first()).toBeVisible()
  await button(page, '价格').tap()
  await expect(async () => {
    const amounts = (await prices(page).allTextContents()).map((text) => Number(text.slice(1)))
    expect(amounts.length).toBeGreaterThan(2)
    expect(amounts).toEqual(amounts.toSorted((one, other) => one - other))
  }).toPass()
  for (const route of ['pagesSub/mall/sort/sort', 'pages/mall/mall']) {
    await button(page, '返回').tap()
    await expectRoute(page, route)
  }
})

test('goods that were found by a search can be put into the cart', async ({ page, backend }) => {
  await sellOutFirst(page)
  await startLoggedIn(page, backend, '13944450002')
  await page.goto('/#/pages/mall/mall')
  await button(page, /^搜索感兴趣的养宠内容/).tap()
  await shown(page).getByRole('searchbox').fill('冻干')
  await button(page, '搜索').tap()
  await button(page, '换成列表').tap()
  await button(page, new RegExp(food)).tap()

  await expect(shown(page)).toContainText('已选鸡肉/3kg')
  await button(page, '加入购物车').tap()
  await expect(choice(page, '1.5kg')).toBeDisabled()
  await choice(page, '3kg').tap()
  await choice(page, '确认').tap()
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  await expect(toast(page)).toContainText('请选择：重量')
  await choice(page, '鸭肉').tap()
  await choice(page, '1.5kg').tap()
  await choice(page, '增加').tap()
  await choice(page, '确认').tap()
  await sheet(page).getByRole('button', { name: '确定' }).tap()
  await expect(toast(page)).toContainText('添加成功')
  await button(page, '购物车').tap()
  await expect(shown(page).locator('.goods-line')).toHaveCount(1)
  await expect(shown(page).locator('.goods-line')).toContainText('鸭肉/1.5kg')
  await expect(shown(page).locator('output')).toHaveText('2')
})

test('the search keeps a history, and loads more results for the submitted word', async ({ page }) => {
  await page.goto('/#/pagesSub/mall/search/search')
  const field = shown(page).getByRole('searchbox')
  for (const word of ['猫', '没有这种东西']) {
    await field.fill(word)
    await button(page, '搜索').tap()
  }
  await expect(shown(page)).toContainText('空空如也~')
  // The user is still typing a word with a Chinese input method. The button "清空" must delete this word, too.
  await field.tap()
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: 'gou', selectionStart: 3, selectionEnd: 3 })
  await button(page, '清空').tap()
  await expect(field).toHaveValue('')
  await expect(shown(page).locator('.search-word')).toHaveText(['没有这种东西', '猫'])
  await button(page, '猫').tap()
  await expect(prices(page).first()).toBeVisible()
  await field.fill('狗')
  const later = page.waitForRequest((request) => request.url().endsWith('/product/search') && (request.postDataJSON() as { pageNo: number }).pageNo === 2)
  await shown(page).locator('.scroll-area').evaluate((box) => box.scrollTo(0, box.scrollHeight))
  expect((await later).postDataJSON()).toMatchObject({ productName: '猫' })
})

test('a part of the mall that failed to load can be loaded again', async ({ page }) => {
  const broken = /category\/listAll|product\/homeRecommend$/
  await page.route(broken, (route) => route.abort())
  await page.goto('/#/pages/mall/mall')
  await expect(shown(page).getByRole('heading', { name: '上新好物' }).locator('..').locator('img').first()).toBeVisible()
  await expect(shown(page).getByRole('tab')).toHaveText(['推荐'])
  await page.unroute(broken)
  await button(page, '点击重试').tap()
  await shown(page).getByRole('tab', { name: '玩具' }).tap()
  await expect(button(page, /逗猫棒.*¥/)).toBeVisible()
  // A banner of the mall leads to a category.
  await shown(page).getByRole('tab', { name: '推荐' }).tap()
  await button(page, /^活动1/).tap()
  await expect(shown(page).getByRole('tab', { selected: true })).toHaveText('家居')
})

test('goods can be bought only after their variants are loaded', async ({ page, backend }) => {
  const { id } = await findGoods(backend, food)
  await page.route('**/productSku/getBySkuKeyIdList', (route) => route.abort())
  await page.goto(`/#/pagesSub/mall/goodsdetail/goodsdetail?goodId=${id}`)
  const retry = button(page, '点击重试')
  await expect(retry).toBeVisible()
  await expect(button(page, /加入购物车|已售罄/)).toHaveCount(0)
  await page.unroute('**/productSku/getBySkuKeyIdList')
  await retry.tap()
  await button(page, '加入购物车').tap()
  await expectRoute(page, /^pages\/login/)
})

test('a tab on the page of a product scrolls to its section, which stays in view while pictures above it load', async ({ page, backend }) => {
  const { id } = await findGoods(backend, food)
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  await page.route('**/product/getById*', async (route) => {
    const reply = await route.fetch()
    const { data, ...envelope } = (await reply.json()) as { data: object }
    await route.fulfill({ json: { ...envelope, data: { ...data, detail: '<p><img src="/late.svg"></p>' } } })
  })
  await page.route('**/late.svg', async (route) => {
    await arrived
    await route.fulfill({ contentType: 'image/svg+xml', body: '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="3000"/>' })
  })
  await page.goto(`/#/pagesSub/mall/goodsdetail/goodsdetail?goodId=${id}`)
  const box = shown(page).locator('.scroll-area').first()
  await expect(shown(page).getByRole('heading', { name: '猜你喜欢' })).toBeAttached()
  await box.evaluate((element) => ((element.style.overflowAnchor = 'none'), element.scrollTo(0, 300)))
  const tab = (name: string) => shown(page).getByRole('tab', { name })
  await tab('推荐').tap()
  const heading = shown(page).getByRole('heading', { name: '猜你喜欢' })
  await expect(heading).toBeInViewport()
  arrive()
  await expect.poll(() => box.evaluate((element) => element.scrollTop)).toBeGreaterThan(3000)
  await expect(heading).toBeInViewport()
  await expect(tab('推荐')).toHaveAttribute('aria-selected', 'true')
  await tab('评价').tap()
  await expect(shown(page).getByRole('heading', { name: /^用户评价/ })).toBeInViewport()
})
