import type { CommentInfo } from '../src/api/comment'
import type { DynamicInfo } from '../src/api/dynamic'
import { logIn, post as request, publish } from '../server/testing'
import { expect, expectRoute, holdRequest, loseResponse, shown, test } from './app'
import { startLoggedIn } from './session'

test('a comment is published once, and its text is not lost if sending fails', async ({ page, backend }) => {
  const other = await logIn(backend, '13800000009')
  const id = await publish(other, { content: '新朋友' })

  await startLoggedIn(page, backend)
  await page.goto(`/#/pages/dynamicInfo/index?busId=${id}`)
  const post = shown(page)
  const thread = post.locator('.comment-thread')
  const input = page.getByRole('textbox')
  const send = page.getByRole('button', { name: '发送' })
  await expect(thread).toContainText('暂无评论快去占沙发')
  const write = () => post.locator('.item-foot .write-button').click()

  await write()
  await input.fill('它叫什么？')
  // The server saves the comment, but its response is lost.
  await loseResponse(page, '/commentInfo/add')
  await send.click()
  await expect(page.getByText('发送失败')).toBeVisible()
  await page.goBack()
  await write()
  await expect(input).toHaveText('它叫什么？')
  const sendRequest = await holdRequest(page, '**/commentInfo/add')
  await send.click()
  await expect(input, 'nothing can be typed while the comment is being sent').not.toBeFocused()
  // The first step back closes the form. The second one must not close the page, because sending may still fail.
  await page.goBack()
  await expect(input).toBeHidden()
  await page.goBack()
  await expectRoute(page, 'pages/dynamicInfo/index')
  sendRequest()
  await expect(thread.locator('.comment-row')).toContainText('它叫什么？')
  await expect(input).toBeHidden()

  await other.request('/commentInfo/add', { businessId: id, businessType: 1, content: '欢迎！' })
  await page.reload()
  await expect(thread.locator('h2')).toHaveText('共2条评论')
  await thread.getByText('欢迎！').click()
  await input.fill('谢谢')
  await send.click()
  await expect(thread.locator('.comment-row')).toHaveText([/欢迎！/, /回复.*：.*谢谢/, /它叫什么？/])

  await thread.getByText('它叫什么？').click({ delay: 700 })
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect(thread.locator('h2')).toHaveText('共2条评论')
  expect((await request<DynamicInfo>(backend, '/dynamicInfo/getByIdInfo', { id })).data.commentCount).toBe(2)
})

test('a new comment is scrolled into view, and likes are remembered', async ({ page, backend }) => {
  const other = await logIn(backend, '13800000009')
  const item = { businessId: await publish(other, { content: '新朋友' }), businessType: 1 }
  const { commentId } = await other.call<CommentInfo>('/commentInfo/add', { ...item, content: '它叫什么？' })
  for (const name of ['豆包', '汤圆', '年糕']) await other.call('/commentInfo/addReply', { ...item, parentId: commentId, content: `要不叫${name}`.repeat(80) })

  await startLoggedIn(page, backend)
  await page.goto(`/#/pages/dynamicInfo/index?busId=${item.businessId}`)
  const question = shown(page).locator('.comment-row', { hasText: '它叫什么？' })
  const heart = question.getByRole('button', { name: '赞' })
  await heart.tap()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  // The first text is a reply, which appears below the long replies. The second text is a new comment, which appears at the top of the list.
  for (const [place, words] of [[question.getByText('它叫什么？'), '叫阿福'], [shown(page).locator('.item-foot .write-button'), '都好听']] as const) {
    await place.tap()
    await page.getByRole('textbox').fill(words)
    await page.getByRole('button', { name: '发送' }).tap()
    await expect(shown(page).locator('.comment-row', { hasText: words })).toBeInViewport()
  }

  await page.reload()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
})

test('the comment sheet of a video keeps an unsent comment', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  const { data: videos } = await request<DynamicInfo[]>(backend, '/dynamicInfo/relatedVideo', {})
  const video = videos.find(({ commentCount }) => commentCount > 5)
  await page.goto(`/#/pagesSub/swiperVideo/swiperVideo?id=${video?.dynamicId}`)
  const comments = shown(page).getByTitle('评论').first()
  const sheet = page.getByRole('dialog', { name: '全部评论' })
  await comments.click()
  await sheet.getByText('留下你的精彩评论吧').click()
  await page.getByRole('textbox').fill('再来一遍')
  await page.goBack()
  await sheet.getByRole('button', { name: '关闭' }).click()
  await expect(sheet).toBeHidden()

  await comments.click()
  await sheet.getByRole('button', { name: '发送' }).click()
  await expect(sheet.locator('.comment-row').first()).toContainText('再来一遍')
  await expect(sheet.getByText(`${(video?.commentCount ?? 0) + 1} 条评论`)).toBeVisible()
  await expect(sheet.getByText('留下你的精彩评论吧')).toBeVisible()
})

test('a tap beside the comment sheet closes it, but a double tap on the comment button leaves it open', async ({ page, backend }) => {
  const { data: videos } = await request<DynamicInfo[]>(backend, '/dynamicInfo/relatedVideo', {})
  const video = videos.find(({ commentCount }) => commentCount > 5)
  await page.goto(`/#/pagesSub/swiperVideo/swiperVideo?id=${video?.dynamicId}`)
  const comments = shown(page).getByTitle('评论').first()
  const sheet = page.getByRole('dialog', { name: '全部评论' })
  await comments.tap()
  await page.touchscreen.tap(100, 60)
  await expect(sheet).toBeHidden()

  await comments.dblclick()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await expect(sheet).toBeHidden()
})
