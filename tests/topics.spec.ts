import type { DynamicDraft, DynamicInfo } from '../src/api/dynamic'
import { button, card, delayRequests, expect, expectRoute, expectUploads, pickPhoto, shown, tapInDialog, test } from './app'
import { startLoggedIn } from './session'

test('a post that is written in a topic is listed there', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13955550001')
  await page.goto('/#/pagesSub/topic/index')
  await button(page, /睡姿大赏/).tap()
  await expect(shown(page).getByRole('article').first()).toBeVisible()
  await button(page, '立即发布').tap()
  await shown(page).getByRole('textbox').first().fill('四脚朝天')
  // After a reload, the post still belongs to the topic, even if the user doesn't continue with the draft.
  await page.reload()
  await tapInDialog(page, '取消')
  await shown(page).getByRole('textbox').first().fill('四脚朝天，谁也不见')
  await pickPhoto(page, button(page, '图片'), page.getByText('从相册选择'))
  await expectUploads(page)
  await button(page, '发布').last().tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  await expect(button(page, '睡姿大赏')).toBeVisible()
  await page.goBack()
  await expect(card(page, '四脚朝天')).toBeVisible()
})

test('a post for a theme can be saved as a draft, and is published once', async ({ page, backend }) => {
  const { call, userInfo } = await startLoggedIn(page, backend, '13955550002')
  await page.goto('/#/pages/theme/theme')
  // Only members can post in this theme, so the app first asks the user to join.
  await button(page, '查看训犬小课堂').tap()
  await button(page, '发动态').tap()
  await tapInDialog(page, '取消')
  await page.goBack()
  const circleName = '遛狗打卡'
  await button(page, `查看${circleName}`).tap()
  await button(page, '发动态').tap()
  await button(page, '发布').tap()
  await expect(page.getByText('请输入内容')).toBeVisible()
  await shown(page).getByRole('textbox').fill('字'.repeat(1001))
  await button(page, '发布').tap()
  await expect(page.getByText('字数不要大于1000字')).toBeVisible()
  await shown(page).getByRole('textbox').fill('今天也要晒太阳')
  // The user swipes back and saves a draft on the phone.
  await page.goBack()
  await tapInDialog(page, '存草稿')
  await expectRoute(page, 'pages/theme/theme-detail')
  await button(page, '发动态').tap()
  await tapInDialog(page, '确定')
  await expect(shown(page).getByRole('textbox')).toHaveValue('今天也要晒太阳')
  await button(page, /添加话题/).tap()
  await page.getByRole('dialog').getByRole('button', { name: circleName }).tap()
  await button(page, '存草稿').tap()
  await expect(page.getByText('发布草稿成功')).toBeVisible()
  await expectRoute(page, 'pages/theme/theme-detail')

  // The user starts to type before the draft on the server is loaded, so the app doesn't offer this draft now. The new text becomes a
  // separate draft on the phone.
  await delayRequests(page, '**/dynamicInfo/getDraft', 1000, 1)
  const draft = page.waitForResponse('**/dynamicInfo/getDraft')
  await button(page, '发动态').tap()
  await shown(page).getByRole('textbox').fill('今天下雨')
  await draft
  await page.goBack()
  await tapInDialog(page, '存草稿')
  await expectRoute(page, 'pages/theme/theme-detail')
  await button(page, '发动态').tap()
  await tapInDialog(page, '取消')
  // The user has declined the draft on the phone. Now the app offers the draft on the server, and the user declines it, too.
  await tapInDialog(page, '取消')
  await expect(shown(page).getByRole('textbox')).toHaveValue('')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await shown(page).getByRole('textbox').fill('今天也要晒太阳')
  await button(page, /添加话题/).tap()
  await page.getByRole('dialog').getByRole('button', { name: circleName }).tap()
  await button(page, '存草稿').tap()
  await expectRoute(page, 'pages/theme/theme-detail')

  await button(page, '发动态').tap()
  await tapInDialog(page, '确定')
  await expect(shown(page).getByRole('textbox')).toHaveValue('今天也要晒太阳')
  await button(page, '发布').tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  const posts = await call<DynamicInfo[]>('/dynamicInfo/getByUserId', { userId: userInfo.userId })
  expect(posts.map(({ circleList }) => circleList.map((theme) => theme.circleName))).toEqual([[circleName]])
  await expect.poll(async () => (await call<DynamicDraft | null>('/dynamicInfo/getDraft')) ?? null).toBeNull()
  await page.goBack()
  await expectRoute(page, 'pages/theme/theme-detail')
  await expect(card(page, '今天也要晒太阳')).toBeVisible()
})

test('a user can join themes and activities, or ask to join them', async ({ page, backend }) => {
  const { call, userInfo } = await startLoggedIn(page, backend, '13955550003')
  await page.goto('/#/pages/theme/theme')
  await button(page, '查看橘猫后援会').tap()
  await button(page, '立即加入').tap()
  await tapInDialog(page, '申请')
  await expect(page.getByText('申请成功,等待审核')).toBeVisible()
  await expect(button(page, '立即加入')).toBeVisible()

  await page.goBack()
  await button(page, '查看黑猫警局').tap()
  await button(page, '立即加入').tap()
  await button(page, '取消加入').tap()
  await tapInDialog(page, '取消')
  await button(page, '取消加入').tap()
  await tapInDialog(page, '确定')
  await expect(button(page, '立即加入')).toBeVisible()

  // Owners cannot leave their own theme.
  await call('/circleInfo/add', { circleName: '我的小圈', coverImage: userInfo.avatarUrl, brief: '只有我' })
  await page.goto(`/#/pages/theme/theme?userId=${userInfo.userId}`)
  await button(page, '查看我的小圈').tap()
  await expect(shown(page).getByText('1人加入')).toBeVisible()
  await expect(button(page, '取消加入')).toHaveCount(0)
  await button(page, '管理圈子').tap()
  await expectRoute(page, 'pagesSub/circle/index')

  await page.goto('/#/pages/theme/activity')
  await button(page, /周六早上一起遛狗/).tap()
  await button(page, '立即加入').tap()
  await expect(button(page, '取消加入')).toBeVisible()
  await button(page, /说点什么吧/).tap()
  await page.getByRole('dialog').getByRole('textbox').fill('带两只可以吗')
  await tapInDialog(page, '发送')
  await expect(card(page, '带两只可以吗')).toBeVisible()
  await page.reload()
  await expect(button(page, '取消加入')).toBeVisible()
  await expect(card(page, '带两只可以吗')).toBeVisible()

  // With `userId` in the address, the page shows only the activities that the user has created or joined.
  await page.goto(`/#/pages/theme/activity?userId=${userInfo.userId}`)
  await expect(shown(page).locator('.activity-card')).toHaveText([/周六早上一起遛狗/])
})

test('a post in a theme leads to the page of its author', async ({ page }) => {
  await page.goto('/#/pages/theme/theme')
  await button(page, '查看橘猫后援会').tap()
  await shown(page).getByRole('article').first().getByRole('button', { name: '林夏' }).first().tap()
  await expectRoute(page, 'pages/my/my-info')
})
