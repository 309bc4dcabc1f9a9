import { publish } from '../server/testing'
import { button, dialog, expect, expectRoute, openRoute, shown, test } from './app'
import { startLoggedIn } from './session'

const userAddress = (id: string) => `/#/pages/my/my-info?id=${id}`

test('a change on one page updates the pages below it and other windows', async ({ page, context, backend }) => {
  const me = await startLoggedIn(page, backend, '13877770001')
  const id = await publish(me, { content: '纸箱到货' })
  const other = await context.newPage()
  await Promise.all([page, other].map((window) => window.goto(userAddress(me.userInfo.userId))))
  const posts = [page, other].map((window) => window.locator('.home-post').filter({ hasText: '纸箱到货' }))
  for (const post of posts) await expect(post).toContainText(me.userInfo.userName)

  await openRoute(page, `pages/dynamicInfo/index?busId=${id}`)
  await shown(page).locator('.item-foot').getByRole('button', { name: '收藏' }).tap()
  await shown(page).locator('.item-foot .write-button').tap()
  await dialog(page).getByRole('textbox').fill('猫先签收了')
  await page.getByRole('button', { name: '发送' }).tap()
  await expect(shown(page).locator('.comment-row')).toContainText('猫先签收了')
  await openRoute(page, 'pagesSub/user-edit/nickname')
  await expectRoute(page, 'pagesSub/user-edit/nickname')
  await shown(page).getByRole('textbox').fill('纸箱收藏家')
  await button(page, '保存').tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  await expect(shown(page)).toContainText('纸箱收藏家')
  await page.goBack()
  for (const post of posts) {
    await expect(post).toContainText('纸箱收藏家')
    for (const count of ['收藏 1', '评论 1']) await expect(post.getByRole('button', { name: count })).toBeVisible()
  }
})

test('a new post above does not move the post that the user is reading', async ({ page, backend }) => {
  const me = await startLoggedIn(page, backend, '13877770004')
  for (let day = 1; day <= 9; day += 1) await publish(me, { content: `第${day}天` })
  await page.goto(userAddress(me.userInfo.userId))
  const post = (text: string) => shown(page).locator('.home-post').filter({ hasText: text })
  await expect(post('第9天')).toBeVisible()
  const box = shown(page).locator('.scroll-area').first()
  await box.evaluate((element) => element.scrollBy(0, 900))
  await expect(post('第4天')).toBeInViewport()
  const heightOf = async () => (await post('第4天').boundingBox())?.y
  const before = await heightOf()

  await publish(me, { content: '第10天' })
  await openRoute(page, 'pagesSub/user-edit/nickname')
  await expectRoute(page, 'pagesSub/user-edit/nickname')
  await shown(page).getByRole('textbox').fill('写日记的人')
  await button(page, '保存').tap()
  await expectRoute(page, 'pages/my/my-info')
  await expect(post('第4天')).toContainText('写日记的人')
  expect(await heightOf()).toBeCloseTo(before ?? 0, 0)
  await box.evaluate((element) => element.scrollTo(0, 0))
  await expect(post('第10天')).toBeVisible()
})
