import { logIn, publish } from '../server/testing'
import { button, expect, shown, tapInDialog, test } from './app'
import { startLoggedIn } from './session'

test('collected posts can be opened, and removed from the collection even after their author has deleted them', async ({ page, backend }) => {
  const [reader, writer] = [await logIn(backend, '13922220005'), await logIn(backend, '13922220006')]
  const ids: string[] = []
  for (const content of ['留着慢慢看', '马上就删', '看过就好']) ids.push(await publish(writer, { content }))
  for (const businessId of ids) await reader.request('/userStar/add', { businessId, businessType: 1, type: 0 })
  await writer.request('/dynamicInfo/delete', { id: ids[1] })

  await startLoggedIn(page, backend, '13922220005')
  await page.goto('/#/pages/home/home?cur=4')
  await shown(page).getByRole('button', { name: /3\s*收藏/ }).tap()
  const cards = shown(page).locator('.feed-card')
  await expect(cards).toHaveCount(3)
  await button(page, '该动态已删除').tap()
  await tapInDialog(page, '确定')
  await expect(cards).toHaveText([/看过就好/, /留着慢慢看/])

  // If the user likes a post on its page, or removes it from the collection there, the list of collected posts is updated.
  await cards.first().locator('.feed-cover').tap()
  await button(page, '点赞').tap()
  await expect(shown(page).getByRole('button', { name: '点赞', exact: true })).toHaveAttribute('aria-pressed', 'true')
  await page.goBack()
  await expect(cards.first().locator('.feed-like')).toHaveAttribute('aria-pressed', 'true')
  await cards.first().locator('.feed-cover').tap()
  await shown(page).getByRole('button', { name: '收藏', exact: true }).tap()
  await expect(page.getByText('取消收藏')).toBeVisible()
  await page.goBack()
  await expect(cards).toHaveText([/留着慢慢看/])
})
