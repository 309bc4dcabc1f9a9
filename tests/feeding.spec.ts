import { logIn, post } from '../server/testing'
import { idOf } from '../server/seed/ids'
import type { PetInfo } from '../src/api/pet'
import { Format } from '../src/utils/dates'
import { expect, expectRoute, holdResponse, shown, test } from './app'
import { startLoggedIn } from './session'

const pet = idOf('pet', 'dahuang-avatar')
const petAddress = `/#/petSub/feed/index?id=${pet}`

test('each tap feeds a pet once, even if the responses arrive in a different order', async ({ page, backend }) => {
  const { data: before } = await post<PetInfo>(backend, '/petInfo/detail', { id: pet })
  const total = (feedings: number) => `${(before.foodNumber + 100 * feedings) % 1000}g`
  await startLoggedIn(page, backend)
  await page.goto(petAddress)
  const feed = shown(page).getByRole('button', { name: '投食', exact: true })
  const bar = shown(page).locator('.food-bar')
  await expect(bar).toHaveText(total(0))

  // The response to the first tap arrives last.
  const release = await holdResponse(page, '**/petInfo/feedV2')
  await feed.tap()
  await expect(page.locator('.food-heart')).toHaveCount(1)
  await feed.tap()
  await feed.tap()
  await expect(bar).toHaveText(total(3))
  release()
  await expect(page.locator('.food-heart')).toHaveCount(0)
  await expect(bar).toHaveText(total(3))

  // If the server refuses to feed the pet, the app must not show more food.
  await page.route('**/petInfo/feedV2', (route) => route.fulfill({ json: { retCode: '100001', retDesc: '今天已经吃饱了' } }), { times: 1 })
  await feed.tap()
  await expect(page.getByText('今天已经吃饱了')).toBeVisible()
  await expect(page.locator('.food-heart')).toHaveCount(0)
  await expect(bar).toHaveText(total(3))

  await page.goto('/#/petSub/feedLog/index')
  const rows = shown(page).locator('.log-row')
  await expect(rows.first()).toContainText('给 大黄 投了100g')
  await shown(page).getByRole('tab', { name: '我收到的' }).tap()
  await expect(rows.first()).toContainText(/ 给 (布丁|汤圆) 投了100g/)
  await rows.first().tap()
  await expectRoute(page, 'petSub/feed/index')
})

test('a guest can open a shared pet, but must log in to feed it', async ({ page, backend }) => {
  const { call } = await logIn(backend, '13800000008')
  const record = { petId: pet, type: '随手记', tag: '随手记', recordDate: Format(new Date(), 'yyyy-MM-dd HH:mm:ss'), images: [], videos: [], dataExt: '{}' }
  for (const [scope, content] of [['private', '只有主人知道'], ['public', '大家都能看']]) {
    await call('/petRecord/add', { ...record, scope, content })
  }

  await page.goto(`/#/pagesSub/feed/index?id=${pet}`)
  await expectRoute(page, 'petSub/feed/index')
  await shown(page).getByRole('tab', { name: '日记' }).tap()
  await expect(page.getByText('大家都能看')).toBeVisible()
  await expect(page.getByText('只有主人知道')).toHaveCount(0)

  let hasFed = false
  await page.route('**/petInfo/feedV2', (route) => ((hasFed = true), route.continue()))
  await shown(page).getByRole('button', { name: '投食', exact: true }).tap()
  await expectRoute(page, /^pages\/login\//)
  expect(hasFed).toBe(false)
})
