import type { ArticleInfo } from '../src/api/article'
import { post } from '../server/testing'
import { button, expect, expectRoute, holdRequest, loseResponse, openRoute, pickFiles, pickPhoto, shown, tapInDialog, test, toast, waitUntilStable } from './app'
import { startLoggedIn } from './session'

const composer = '/#/pages/release/release-essay/index'

test('an article can be drafted, published, edited and collected', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto(composer)
  await shown(page).getByPlaceholder('请输入标题').fill('第一次露营')
  await shown(page).getByRole('textbox', { name: '请输入正文' }).click()
  await page.keyboard.type('风很大。')

  await shown(page).getByRole('button', { name: '发布' }).click()
  await expect(page.getByText('请选择封面')).toBeVisible()
  await pickFiles(page, 'server/world/banban-camp.webp', button(page, '选择封面'), page.getByText('从相册选择'))
  await expect(shown(page).getByRole('button', { name: '更换封面' }).getByRole('status')).toBeHidden()

  await page.goBack()
  await page.getByRole('button', { name: '保存草稿' }).click()
  await expect(page).toHaveURL(/pages\/home\/home/)
  await page.goto(composer)
  await page.getByRole('button', { name: '使用', exact: true }).click()
  await expect(shown(page).getByPlaceholder('请输入标题')).toHaveValue('第一次露营')

  await loseResponse(page, '/articleInfo/add')
  await shown(page).getByRole('button', { name: '发布' }).click()
  await expect(toast(page)).toContainText(/失败|网络/)
  await shown(page).getByRole('button', { name: '发布' }).dblclick()
  await page.getByRole('button', { name: '我知道了' }).click()
  await expect(page).toHaveURL(/pages\/home\/home/)
  await expect(shown(page).locator('.feed-card', { hasText: '第一次露营' })).toBeVisible()
  await page.goto(composer)
  await expect(shown(page).getByPlaceholder('请输入标题')).toHaveValue('')
  await expect(page.getByText('要使用上次保存的草稿来继续编辑吗?')).toBeHidden()

  const { data } = await post<{ articleId: string; title: string }[]>(backend, '/articleInfo/getCategoryList', { type: '', pageSize: 100 })
  const published = data.filter(({ title }) => title === '第一次露营')
  expect(published).toHaveLength(1)

  await page.goto(`/#/pages/home/article/index?id=${published[0]?.articleId}`)
  await shown(page).getByRole('button', { name: '编辑' }).click()
  await expect(shown(page).getByRole('textbox', { name: '请输入正文' })).toHaveText('风很大。')
  await shown(page).getByPlaceholder('请输入标题').fill('第二次露营')
  await shown(page).getByRole('button', { name: '修改' }).dblclick()
  await expect(shown(page).getByRole('heading', { name: '第二次露营' }).first()).toBeVisible()
  await expect(page).toHaveURL(/article\/index/)
  await expect(shown(page).getByRole('button', { name: '关注' }), 'authors cannot follow themselves').toHaveCount(0)

  const star = button(page, '收藏')
  await star.tap()
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await openRoute(page, 'pagesSub/collection/collection')
  await shown(page).getByRole('tab', { name: '文章' }).tap()
  await expect(shown(page).locator('.feed-card').first()).toContainText('第二次露营')
})

test('an article can be left while its cover waits for the network', async ({ page, context, backend }) => {
  await startLoggedIn(page, backend)
  await openRoute(page, 'pages/release/release-essay/index')
  await shown(page).getByPlaceholder('请输入标题').fill('地铁里写的')
  await context.setOffline(true)
  await pickPhoto(page, button(page, '选择封面'), page.getByText('从相册选择'))
  await expect(toast(page)).toContainText('恢复后继续上传')
  await page.goBack()
  await tapInDialog(page, '保存草稿')
  await expect(toast(page)).toHaveText('还没传完的图片或视频未存入草稿')
  await expectRoute(page, 'pages/home/home')
})

test('saving a draft warns about pictures that are still uploading', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await openRoute(page, 'pages/release/release-essay/index')
  await shown(page).getByPlaceholder('请输入标题').fill('风停了')
  const continueUpload = await holdRequest(page, '**/bucket/')
  await pickPhoto(page, button(page, '图片'), page.getByText('从相册选择'))
  await expect(toast(page)).toContainText('上传中')
  await page.goBack()
  await tapInDialog(page, '保存草稿')
  await expect(toast(page)).toHaveText('还没传完的图片或视频未存入草稿')
  await expectRoute(page, 'pages/home/home')
  continueUpload()
  await expect(toast(page)).toBeHidden()
  await openRoute(page, 'pages/release/release-essay/index')
  await tapInDialog(page, '使用')
  await expect(shown(page).getByPlaceholder('请输入标题')).toHaveValue('风停了')
})

test('comments that failed to load are not requested again and again', async ({ page, backend }) => {
  const { data } = await post<ArticleInfo[]>(backend, '/articleInfo/getCategoryList')
  const talkedAbout = data.find(({ commentCount }) => commentCount)
  let asked = 0
  await page.route('**/commentInfo/list', (route) => {
    asked += 1
    return route.abort()
  })
  await page.goto(`/#/pages/home/article/index?id=${talkedAbout?.articleId}`)
  const retry = shown(page).getByRole('button', { name: '点击重试' })
  await retry.scrollIntoViewIfNeeded()
  await waitUntilStable(shown(page))
  expect(asked).toBeLessThan(4)
  await page.unroute('**/commentInfo/list')
  await retry.click()
  await expect(shown(page).locator('.comment-thread .comment-row').first()).toBeVisible()
})
