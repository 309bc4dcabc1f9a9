import type { GiftSendLog } from '../src/api/gift'
import type { UserSpreadLog } from '../src/api/invite'
import { logIn } from '../server/testing'
import { button, dialog, expect, isOn, loseReply, scroll, shown, test } from './app'
import { startLoggedIn } from './session'

test('a gift is paid once though its answer got lost, flies over the screen and stays on the wall', async ({ page, world }) => {
  const me = await logIn(world, '13800000020')
  const { userInfo: friend } = await logIn(world, '13922220001')
  const animations: string[] = []
  page.on('request', (request) => request.url().endsWith('.svga') && animations.push(request.url()))
  await startLoggedIn(page, world, '13800000020')
  await page.goto(`/#/pagesSub/user/detail?id=${friend.userId}`)
  await shown(page).getByRole('tab', { name: '礼物墙' }).tap()
  await expect(shown(page)).toContainText('互相赠送礼物可以获得更多好感度哦~')

  await button(page, '送礼物').tap()
  const sheet = page.locator('.gift-sheet')
  await expect(sheet).toContainText(`送给 ${friend.userName}`)
  await sheet.getByRole('button', { name: '皇冠' }).tap()
  await expect(dialog(page)).toContainText('罐头不足')
  await dialog(page).getByRole('button').tap()

  const fish = sheet.getByRole('button', { name: '小鱼干' })
  await fish.tap()
  await expect(dialog(page)).toContainText('本次你需要消耗0.05罐头,确认吗')
  await dialog(page).getByRole('button', { name: '取消' }).tap()
  expect(animations).toEqual([])

  await loseReply(page, '/giftSendLog/send')
  await fish.tap()
  await dialog(page).getByRole('button', { name: '确认' }).tap()
  await expect(sheet).toHaveCount(0)
  await expect.poll(() => animations).toHaveLength(1)
  await expect(button(page, /小鱼干\s*×1/)).toBeVisible()
  const sent = await me.tell<GiftSendLog[]>('/giftSendLog/getByUserIdSendList')
  expect(sent.filter(({ toUserId }) => toUserId === friend.userId)).toHaveLength(1)

  await page.goto('/#/pagesSub/gift/logs')
  await expect(shown(page)).toContainText(`赠送了 [小鱼干] 给 ${friend.userName}`)
  // It is over in three seconds.
  await Promise.all([shown(page).locator('canvas').waitFor(), button(page, '播放小鱼干').first().tap()])
  await isOn(page, 'pagesSub/gift/logs')
  await shown(page).getByRole('button', { name: friend.userName }).tap()
  await isOn(page, 'pages/my/my-info')
})

test('somebody looks at themselves in a pendant, wears it, and takes it off again', async ({ page, world }) => {
  await startLoggedIn(page, world, '13922220002')
  await page.goto('/#/pages/home/home?cur=4')
  await button(page, '头像').tap()
  const save = button(page, '保存')
  const pendant = shown(page).locator('.pendant-self .user-pendant')
  await scroll(shown(page).locator('.pendant-page .scroll-area'), () => shown(page).getByRole('tab', { name: '荣誉' }).tap())
  await button(page, '小王冠').tap()
  await expect(pendant).toHaveAttribute('src', /crown/)
  await expect(shown(page).getByRole('tab', { name: '荣誉' })).toHaveAttribute('aria-selected', 'true')
  await save.tap()
  await expect(page.getByText('设置成功')).toBeVisible()
  await expect(save).toHaveCount(0)
  await page.goBack()
  await expect(button(page, '头像').locator('.user-pendant')).toHaveAttribute('src', /crown/)

  await button(page, '头像').tap()
  await button(page, '默认').tap()
  await expect(pendant).toHaveCount(0)
  await save.tap()
  await expect(save).toHaveCount(0)
  await page.reload()
  await expect(shown(page).getByRole('img', { name: '使用中' })).toBeVisible()
  await expect(pendant).toHaveCount(0)
})

test('a newcomer names who has invited them; posters go round', async ({ page, world }) => {
  const inviter = await logIn(world, '13922220003')
  await startLoggedIn(page, world, '13922220004')
  await page.goto('/#/pages/home/home?cur=4')
  await button(page, '邀请').tap()
  await expect(shown(page)).toContainText('你还没有推广用户哦~')
  await button(page, '绑定邀请').tap()
  const [code, bind] = [shown(page).getByRole('textbox'), button(page, '立即绑定')]
  await bind.tap()
  await expect(page.getByRole('status')).toHaveText('请输入邀请码')
  await code.fill('??')
  await bind.tap()
  await expect(page.getByRole('status')).toHaveText('邀请码不存在')
  await expect(code).toHaveValue('??')
  await code.fill(inviter.userInfo.spreadCode)
  await bind.tap()
  await isOn(page, 'pages/home/home')
  await expect(button(page, '首页')).toHaveAttribute('aria-current', 'page')
  const invited = await inviter.tell<UserSpreadLog[]>('/userSpreadLog/selfList')
  expect(invited.map(({ mobile }) => mobile)).toEqual(['139****0004'])

  await page.goto('/#/pagesSub/invite/bill/bill')
  const current = shown(page).locator('.is-current img').first()
  await expect(current).toHaveAttribute('src', /posters2/)
  const strip = shown(page).locator('.bill-strip')
  await strip.evaluate((box) => box.scrollBy({ left: -Number(box.firstElementChild?.clientWidth), behavior: 'instant' }))
  await expect(current, 'before the first comes the last').toHaveAttribute('src', /posters3/)
})
