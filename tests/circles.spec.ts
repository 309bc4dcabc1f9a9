import type { Page } from '@playwright/test'
import { logIn, post, type Person } from '../server/testing'
import type { CircleModule, SentCirclePost } from '../src/api/circle'
import { button, card, expect, expectRoute, expectUploads, openRoute, pickAvatar, pickPhoto, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const tab = (page: Page, name: string) => shown(page).getByRole('tab', { name, exact: true })

async function createCircle({ call }: Person, name: string): Promise<string> {
  const [group] = await call<{ id: string }[]>('/topicGroup/selctList')
  const circleId = await call<string>('/circleAdmin/add', { name, groupId: group?.id })
  await call('/circleAdmin/upNoteRule', { circleId, state: '1' })
  return circleId
}

test('a user can join a circle and post in one of its sections', async ({ page, backend }) => {
  const owner = await logIn(backend, '13944440001')
  const id = await createCircle(owner, '晒被子')
  await owner.request('/circleModule/add', { id, name: '阳台', sortNo: 1 })
  await startLoggedIn(page, backend, '13944440002')
  await page.goto('/#/pages/circle/circle')
  await button(page, /橘猫后援会/).tap()
  await expect(shown(page)).toContainText('橘长已加入')

  await page.goto(`/#/pages/circle/detail?id=${id}`)
  await tab(page, '阳台').tap()
  await button(page, '发布').tap()
  await button(page, '加入圈子').tap()
  await expect(button(page, '已加入')).toBeVisible()
  await button(page, '发布').tap()
  await expect(shown(page)).toContainText('发到「晒被子」')
  // Meanwhile the owner changes the order of the sections. The post must still appear in the section that the user has chosen.
  const { id: first } = await owner.call<CircleModule>('/circleModule/add', { id, name: '客厅', sortNo: 2 })
  await owner.call('/circleModule/upSort', { circleId: id, moduleList: [first] })
  await pickPhoto(page, button(page, '图片'), page.getByText('从相册选择'))
  await shown(page).getByRole('textbox').fill('今天的被子有太阳味')
  await expectUploads(page)
  await shown(page).locator('.bar').getByRole('button', { name: '发布' }).tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  await page.goBack()
  await expect(shown(page).getByRole('tab', { selected: true })).toHaveText(['阳台', '动态'])
  // A like in one tab of the circle appears in the other tabs.
  const heart = card(page, '太阳味').getByRole('button', { name: '赞' })
  await expect(heart).toBeVisible()
  await tab(page, '全部').tap()
  await heart.tap()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  await tab(page, '阳台').tap()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  const { data: posts } = await post<SentCirclePost[]>(backend, '/dynamicInfo/getByCircleIdList', { id })
  expect(posts).toMatchObject([{ content: expect.stringMatching(/太阳味/) as unknown, circleName: '晒被子' }])
})

test('a user can ask to join a circle, and its owner can pin, hide and delete posts', async ({ page, backend }) => {
  const [owner, writer] = [await logIn(backend, '13944440011'), await logIn(backend, '13944440012')]
  const id = await createCircle(owner, '关门说话')
  await writer.request('/circleInfo/join', { id })
  for (const content of ['第一句', '第二句', '第三句']) await writer.request('/dynamicInfo/add', { content, circleId: id })

  const guest = await startLoggedIn(page, backend, '13944440013')
  await page.goto(`/#/pages/circle/detail?id=${id}`)
  await expect(button(page, '+ 加入')).toBeVisible()
  // New members now need approval. The server doesn't notify the open page of this change, so the first tap sends the request without a dialog.
  await owner.call('/circleAdmin/updateJoinType', { circleId: id, isJoinAuth: 1, joinMode: 1 })
  await button(page, '+ 加入').tap()
  await expect(page.getByText('申请成功,等待审核')).toBeVisible()
  await button(page, '+ 加入').tap()
  await tapInDialog(page, '申请')
  await expect(page.getByText('您已提交申请，待管理员审核')).toBeVisible()
  await tapInDialog(page, '确认')
  // The page isn't notified of the approval, either.
  await owner.call('/circleAdmin/allowUserJoin', { circleId: id, userId: guest.userInfo.userId })
  await button(page, '+ 加入').tap()
  await tapInDialog(page, '申请')
  await expect(toast(page)).toContainText('加入成功')
  await expect(button(page, '已加入')).toBeVisible()

  await startLoggedIn(page, backend, '13944440011')
  await page.goto(`/#/pages/circle/detail?id=${id}`)
  const act = async (text: string, action: string) => {
    await card(page, text).getByRole('button', { name: '更多' }).tap()
    await tapInDialog(page, action)
  }
  await act('第一句', '圈内置顶该贴')
  await tapInDialog(page, '确定')
  await expect(toast(page)).toContainText('置顶成功~')
  await act('第二句', '圈内屏蔽该贴')
  await page.getByRole('radio', { name: '其他原因' }).tap()
  await tapInDialog(page, '确定')
  await expect(card(page, '第二句')).toBeHidden()
  await act('第三句', '删除')
  await tapInDialog(page, '确定')
  await expect(card(page, '第三句')).toBeHidden()
  await page.reload()
  await expect(shown(page).getByRole('article')).toHaveText([/第一句/])
})

test('a user who returns to the page of a circle sees that their request to join was accepted', async ({ page, backend }) => {
  const owner = await logIn(backend, '13944440011')
  const id = await createCircle(owner, '稍等片刻')
  await owner.call('/circleAdmin/updateJoinType', { circleId: id, isJoinAuth: 1, joinMode: 1 })
  const { call, userInfo } = await startLoggedIn(page, backend, '13944440014')
  await call('/circleInfo/join', { id })
  await openRoute(page, `pages/circle/detail?id=${id}`)
  await expect(button(page, '+ 加入')).toBeVisible()
  await openRoute(page, 'pagesSub/mall/cart/cart')
  await expectRoute(page, 'pagesSub/mall/cart/cart')
  await owner.call('/circleAdmin/allowUserJoin', { circleId: id, userId: userInfo.userId })
  await page.goBack()
  await expect(button(page, '已加入')).toBeVisible()
})

test('a new circle requires that the user accepts the rules and chooses an unused name', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13944440021')
  await page.goto('/#/pages/circle/circle')
  await button(page, '创建圈子').tap()
  await button(page, '创建我的圈子').tap()
  await expect(toast(page)).toContainText('请先勾选同意圈主公约~')
  await shown(page).getByRole('checkbox').tap()
  await button(page, '创建我的圈子').tap()
  await shown(page).getByRole('radio').first().tap()
  await button(page, '下一步').tap()

  await pickAvatar(page, '圈子头像')
  // The Enter key must not create the circle.
  const names: string[] = []
  page.on('request', (request) => request.url().endsWith('/circleAdmin/add') && names.push((request.postDataJSON() as { name: string }).name))
  await shown(page).getByRole('textbox').fill('橘猫')
  await shown(page).getByRole('textbox').press('Enter')
  await expect(shown(page).getByRole('textbox')).not.toBeFocused()
  await shown(page).getByRole('textbox').fill('橘猫后援会')
  await button(page, '立即创建').tap()
  await expect(shown(page).getByRole('alert')).toHaveText('圈子名称已存在')
  await shown(page).getByRole('textbox').fill('纸箱鉴赏会')
  await button(page, '立即创建').tap()
  await expectRoute(page, 'pages/circle/detail')
  await expect(shown(page)).toContainText('1人已加入')
  expect(names).toEqual(['橘猫后援会', '纸箱鉴赏会'])
  await page.goBack()
  await tab(page, '我加入的圈子').tap()
  await expect(button(page, /纸箱鉴赏会\s*我管理的/)).toBeVisible()
})
