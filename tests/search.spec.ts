import { logIn, publish } from '../server/testing'
import { expect, shown, test } from './app'

test('a search finds special characters, and is added to the history', async ({ page, backend }) => {
  await publish(await logIn(backend, '13800000002'), { content: '猫&狗=100%的快乐?' })

  await page.goto('/')
  const search = async (words: string) => {
    await shown(page).getByRole('searchbox').fill(words)
    await shown(page).getByRole('searchbox').press('Enter')
  }
  const cards = shown(page).locator('.feed-card')
  await page.getByRole('searchbox').fill('猫&狗=100%')
  await page.getByRole('searchbox').press('Enter')
  await expect(cards).toHaveText([/猫&狗=100%的快乐/])
  await page.reload()
  await expect(cards).toHaveCount(1)

  await search('不会飞的恐龙')
  await expect(page.getByText('没有找你的要的内容~')).toBeVisible()
  await page.getByRole('button', { name: '清空' }).click()
  await expect(page.locator('.search-word')).toHaveText(['不会飞的恐龙', '猫&狗=100%'])
  await page.getByRole('button', { name: '猫&狗=100%' }).click()
  await expect(cards).toHaveCount(1)
})

test('a found post opens with its comments', async ({ page }) => {
  await page.goto('/#/pages/home/search-detail/index?searchText=抓沙发')
  await shown(page).locator('.feed-card').first().tap()
  await expect(shown(page)).toContainText('糯米也抓过')
})
