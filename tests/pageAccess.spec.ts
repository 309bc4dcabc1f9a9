import { logIn } from '../server/testing'
import { button, expect, expectRoute, shown, test } from './app'
import { startLoggedIn } from './session'

const [owner, stranger] = ['13800000001', '13800000039'] as const

test('a user who may not use a page sees the reason', async ({ page, backend }) => {
  const { call, userInfo } = await logIn(backend, owner)
  const { id: group } = await call<{ id: string }>('im/userGroup/create', { name: '纸箱研究会', isPublic: 1 })
  const circles = await call<{ circleId: string; userId: string }[]>('/circleInfo/userJoinList', { id: userInfo.userId, pageNo: 1, pageSize: 30 })
  const circle = circles.find(({ userId }) => userId === userInfo.userId)?.circleId
  const { list: [pet] } = await call<{ list: { petId: string }[] }>('/petInfo/list')
  const pages = [
    [`chatSub/group/admin/index?id=${group}`, '开启成员邀请', '只有群主和管理员可以操作'],
    [`pagesSub/circle/index?id=${circle}`, '圈子基础信息', '您还没有加入该圈子'],
    [`petSub/edit/index?id=${pet?.petId}`, '保存编辑', '只能修改自己的内容'],
    ['chatSub/room/single?id=nobody', '该用户不存在', '该用户不存在'],
  ] as const
  let visit = 0
  for (const mobile of [owner, stranger]) {
    await startLoggedIn(page, backend, mobile)
    for (const [address, ownerText, strangerText] of pages) {
      await page.goto(`${backend.address}/?${(visit += 1)}#/${address}`)
      await expect(shown(page)).toContainText(mobile === owner ? ownerText : strangerText)
    }
  }
  await button(page, '去首页看看').tap()
  await expect(page).toHaveURL(/pages\/home\/home/)
})

test('a form requires a login, and keeps its text when the session ends', async ({ page, backend }) => {
  const form = '#/pagesSub/forum/question/publish'
  await page.goto(`${backend.address}/${form}`)
  await button(page, '立即登录').tap()
  await expectRoute(page, /login/)

  const { request } = await startLoggedIn(page, backend, stranger)
  await page.goto(`${backend.address}/?again${form}`)
  const question = shown(page).getByPlaceholder(/请输入问题/)
  await question.fill('猫为什么喜欢纸箱？')
  await request('/login/quit')
  await button(page, '发布问题').tap()
  await expectRoute(page, /login/)
  await button(page, '返回').tap()
  await expect(question).toHaveValue('猫为什么喜欢纸箱？')
})

test('a user whose session ends can leave the page without logging in', async ({ page, backend }) => {
  const { request } = await startLoggedIn(page, backend, stranger)
  await page.goto(`${backend.address}/?home#/pages/home/home`)
  await page.goto('/#/pagesSub/mall/order/list')
  // Waits until no request is pending. Otherwise, the end of the session would open the login page before the tap below.
  await expect(shown(page)).toContainText('您还没有相关订单')
  await page.waitForLoadState('networkidle')
  await request('/login/quit')
  await shown(page).getByRole('tab', { name: '待付款' }).tap()
  for (const route of [/login/, /order\/list/]) {
    await expectRoute(page, route)
    await button(page, '返回').tap()
  }
  await expectRoute(page, /home/)
})
