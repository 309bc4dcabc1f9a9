import type { DynamicDraft, DynamicInfo } from '../src/api/dynamic'
import { answer, button, expect, isOn, pickFile, shown, test } from './app'
import { startLoggedIn } from './session'

test('from the square one comes into a topic, and what one writes there carries it', async ({ page, world }) => {
  await startLoggedIn(page, world, '13955550001')
  await page.goto('/#/pagesSub/topic/index')
  await button(page, /睡姿大赏/).tap()
  await expect(shown(page).getByRole('article').first()).toBeVisible()
  await button(page, '立即发布').tap()
  await shown(page).getByRole('textbox').first().fill('四脚朝天，谁也不见')
  await pickFile(page, button(page, '图片'), page.getByText('从相册选择'))
  await expect(async () => {
    await button(page, '发布').last().tap()
    await expect(shown(page)).toHaveAttribute('data-route', 'pages/dynamicInfo/index', { timeout: 2000 })
  }).toPass()
  await expect(button(page, '睡姿大赏')).toBeVisible()
  await page.goBack()
  await expect(shown(page).getByRole('article').filter({ hasText: '四脚朝天' })).toBeVisible()
})

test('a post for a theme waits as a draft and is published once, with each theme once', async ({ page, world }) => {
  const { tell, userInfo } = await startLoggedIn(page, world, '13955550002')
  await page.goto('/#/pages/theme/theme')
  // Not everybody may write there.
  await button(page, '查看训犬小课堂').tap()
  await button(page, '发动态').tap()
  await answer(page, '取消')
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
  await button(page, /添加话题/).tap()
  await page.getByRole('dialog').getByRole('button', { name: circleName }).tap()
  await button(page, '存草稿').tap()
  await expect(page.getByText('发布草稿成功')).toBeVisible()
  await isOn(page, 'pages/theme/theme-detail')

  await button(page, '发动态').tap()
  await answer(page, '确定')
  await expect(shown(page).getByRole('textbox')).toHaveValue('今天也要晒太阳')
  await button(page, '发布').tap()
  await isOn(page, 'pages/dynamicInfo/index')
  const posts = await tell<DynamicInfo[]>('/dynamicInfo/getByUserId', { userId: userInfo.userId })
  expect(posts.map(({ circleList }) => circleList.map((theme) => theme.circleName))).toEqual([[circleName]])
  await expect.poll(async () => (await tell<DynamicDraft | null>('/dynamicInfo/getDraft')) ?? null).toBeNull()
  await page.goBack()
  await isOn(page, 'pages/theme/theme-detail')
  await expect(shown(page).getByRole('article').filter({ hasText: '今天也要晒太阳' })).toBeVisible()
})

test('a theme whose people choose their members is only asked, an activity is joined and talked about', async ({ page, world }) => {
  const { tell, userInfo } = await startLoggedIn(page, world, '13955550003')
  await page.goto('/#/pages/theme/theme')
  await button(page, '查看橘猫后援会').tap()
  await button(page, '立即加入').tap()
  await answer(page, '申请')
  await expect(page.getByText('申请成功,等待审核')).toBeVisible()
  await expect(button(page, '立即加入')).toBeVisible()

  await page.goBack()
  await button(page, '查看黑猫警局').tap()
  await button(page, '立即加入').tap()
  await button(page, '取消加入').tap()
  await answer(page, '取消')
  await button(page, '取消加入').tap()
  await answer(page, '确定')
  await expect(button(page, '立即加入')).toBeVisible()

  // Nobody leaves a theme of their own.
  await tell('/circleInfo/add', { circleName: '我的小圈', coverImage: userInfo.avatarUrl, brief: '只有我' })
  await page.goto(`/#/pages/theme/theme?userId=${userInfo.userId}`)
  await button(page, '查看我的小圈').tap()
  await expect(shown(page).getByText('1人加入')).toBeVisible()
  await expect(button(page, '取消加入')).toHaveCount(0)

  await page.goto('/#/pages/theme/activity')
  await button(page, /周六早上一起遛狗/).tap()
  await button(page, '立即加入').tap()
  await expect(button(page, '取消加入')).toBeVisible()
  await button(page, /说点什么吧/).tap()
  await page.getByRole('dialog').getByRole('textbox').fill('带两只可以吗')
  await answer(page, '发送')
  await expect(shown(page).getByRole('article').filter({ hasText: '带两只可以吗' })).toBeVisible()
  await page.reload()
  await expect(button(page, '取消加入')).toBeVisible()
  await expect(shown(page).getByRole('article').filter({ hasText: '带两只可以吗' })).toBeVisible()

  // The entry on the user's own page leads here.
  await page.goto(`/#/pages/theme/activity?userId=${userInfo.userId}`)
  await expect(shown(page).locator('.activity-card')).toHaveText([/周六早上一起遛狗/])
})
