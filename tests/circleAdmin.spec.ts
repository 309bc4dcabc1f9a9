import type { Page } from '@playwright/test'
import { logIn } from '../server/testing'
import type { CircleModule, SentCircle } from '../src/api/circle'
import type { CircleUserRel, JoinUserApply } from '../src/api/circleMember'
import { type Backend, button, card, expect, holdRequest, holdResponse, pickPhoto, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

let lastMobile = 13955550000

async function newUser(backend: Backend) {
  const mobile = String((lastMobile += 1))
  const person = await logIn(backend, mobile)
  return { ...person, mobile, userId: person.userInfo.userId, name: person.userInfo.userName }
}

/** Creates a circle with an owner and `size` other members. New members need approval. */
async function createCircle(backend: Backend, name: string, size = 0, creator?: Awaited<ReturnType<typeof newUser>>) {
  const owner = creator ?? (await newUser(backend))
  const { call } = owner
  const [group] = await call<{ id: string }[]>('/topicGroup/selctList')
  const id = await call<string>('/circleAdmin/add', { name, groupId: group?.id })
  const join = async () => {
    const person = await newUser(backend)
    await person.call('/circleInfo/join', { id })
    return person
  }
  const members = []
  while (members.length < size) members.push(await join())
  await call('/circleAdmin/updateJoinType', { circleId: id, isJoinAuth: 1, joinMode: 1 })
  return { id, owner, members, call, join, detail: () => call<SentCircle>('/circleInfo/detail', { id }) }
}

const stored = 'img[src*="/bucket/"]'
const back = (page: Page) => button(page, '返回').tap()

test('editing a circle updates its page, and does not change other circles', async ({ page, backend }) => {
  const circle = await createCircle(backend, '先来的')
  const other = await createCircle(backend, '后到的', 0, circle.owner)
  await startLoggedIn(page, backend, circle.owner.mobile)
  await page.goto(`/#/pages/circle/detail?id=${circle.id}`)
  // The settings page loads the circle, but the server's response only arrives after the user has changed the circle's word for its
  // members. The old word in this response must not replace the new one.
  await expect(button(page, '管理圈子')).toBeVisible()
  const sendDetail = await holdResponse(page, '**/circleInfo/detail')
  await button(page, '管理圈子').tap()
  await button(page, '圈子基础信息').tap()
  await button(page, /圈友昵称/).tap()
  const field = shown(page).getByRole('textbox')
  await field.fill('早')
  await button(page, '保存').tap()
  await expect(page.getByText('昵称太短了,再写点吧')).toBeVisible()
  await field.fill('早鸟')
  await button(page, '保存').tap()
  await expect(button(page, /圈友昵称/)).toContainText('早鸟')
  const late = page.waitForEvent('requestfinished', (request) => request.url().endsWith('/circleInfo/detail'))
  sendDetail()
  await late
  await button(page, /圈友昵称/).tap()
  await expect(field).toHaveValue('早鸟')
  await back(page)
  // The user leaves the settings while a picture is still uploading. The picture is saved anyway, and appears on the circle's page.
  const continueUpload = await holdRequest(page, '**/bucket/')
  const upload = page.waitForRequest('**/bucket/')
  await pickPhoto(page, button(page, /圈子头像/))
  await button(page, '完成').tap()
  await upload
  await back(page)
  await back(page)
  await expect(shown(page)).toContainText('1早鸟已加入')
  await expect(shown(page).locator(stored)).toHaveCount(0)
  continueUpload()
  await expect(shown(page).locator(stored).first()).toBeVisible()

  await page.goto(`/#/pagesSub/circle/index?id=${other.id}`)
  await expect(button(page, '圈内版块')).toBeVisible()
  await page.goto(`/#/pagesSub/circle/basic/brief?id=${circle.id}`)
  await field.fill('虫子归我们')
  await button(page, '保存').tap()
  await expect.poll(async () => (await circle.detail()).brief).toBe('虫子归我们')
  expect((await other.detail()).brief).toBe('')
})

test('the sections of a circle can be added, sorted and deleted', async ({ page, backend }) => {
  const { id, owner, call } = await createCircle(backend, '分门别类')
  for (const [place, name] of ['猫', '狗', '鱼'].entries()) await call('/circleModule/add', { id, name, sortNo: place + 1 })
  await startLoggedIn(page, backend, owner.mobile)
  await page.goto(`/#/pages/circle/detail?id=${id}`)
  await button(page, '管理').tap()
  await button(page, '添加版块').tap()
  await page.getByPlaceholder('请输入版块名称~').fill('鸟')
  await page.route('**/circleModule/add', (route) => route.abort(), { times: 1 })
  await tapInDialog(page, '添加')
  await expect(toast(page)).toBeVisible()
  await tapInDialog(page, '添加')
  await expect(shown(page)).toContainText('圈内版块 4')

  await button(page, '管理板块').tap()
  // The section "鱼" has just been deleted on another phone. The user must still be able to remove it from the page.
  const fish = (await call<CircleModule[]>('/circleModule/list', { id })).find(({ moduleName }) => moduleName === '鱼')
  await call('/circleModule/delete', { circleId: id, moduleId: fish?.id })
  await button(page, '删除鱼').tap()
  await tapInDialog(page, '确认删除')
  await expect(shown(page)).toContainText('圈内版块 3')
  // The new order of the sections can be saved while a section is still being deleted.
  const continueDeleting = await holdRequest(page, '**/circleModule/delete')
  await button(page, '删除猫').tap()
  await tapInDialog(page, '确认删除')
  await button(page, '上移鸟').tap()
  await expect(shown(page).locator('.section-row')).toHaveText(['猫', '鸟', '狗'])
  await button(page, '保存').tap()
  await expect(button(page, '管理板块')).toBeVisible()
  continueDeleting()
  await expect(shown(page)).toContainText('圈内版块 2')
  expect(await call<CircleModule[]>('/circleModule/list', { id })).toMatchObject([{ moduleName: '鸟' }, { moduleName: '狗' }])
  await back(page)
  await expect(shown(page).getByRole('tab')).toHaveText(['全部', '鸟', '狗', '动态', '文章'])
})

test('the owner of a circle can accept or reject requests to join, and remove members', async ({ page, backend }) => {
  const { id, owner, members, call, join } = await createCircle(backend, '敲门请进', 1)
  const [early, welcome, unwelcome] = [await join(), await join(), await join()]
  await startLoggedIn(page, backend, owner.mobile)
  await page.goto(`/#/pagesSub/circle/index?id=${id}`)
  await button(page, /成员管理.*3/).tap()
  await expect(shown(page)).toContainText('2名成员')
  await shown(page).getByRole('tab', { name: /入圈申请/ }).tap()
  await card(page, welcome.name).getByRole('button', { name: '同意' }).tap()
  await expect(card(page, welcome.name)).toContainText('已通过')
  await card(page, unwelcome.name).getByRole('button', { name: '拒绝' }).tap()
  await page.getByPlaceholder('最多输入50字').fill('下次带上猫')
  await tapInDialog(page, '拒绝申请')
  await expect(card(page, unwelcome.name)).toContainText('已拒绝')
  // This request has just been accepted on another phone. So the app shows the server's error message, and the new state of the request.
  await call('/circleAdmin/allowUserJoin', { circleId: id, userId: early.userId })
  await card(page, early.name).getByRole('button', { name: '同意' }).tap()
  await expect(toast(page)).toContainText('该申请已处理')
  await expect(card(page, early.name)).toContainText('已通过')
  await expect(shown(page).locator('.badge')).toHaveCount(0)
  const requests = await call<JoinUserApply[]>('/circleAdmin/joinUserApplyList', { circleId: id })
  expect(requests.map(({ userId, status }) => [userId, status])).toEqual([[unwelcome.userId, 2], [welcome.userId, 1], [early.userId, 1]])

  await shown(page).getByRole('tab', { name: '成员列表' }).tap()
  await expect(shown(page)).toContainText('4名成员')
  const [member] = members
  await shown(page).getByRole('searchbox').fill(member?.name ?? '')
  await expect(shown(page)).toContainText('1名成员')
  await button(page, `管理${member?.name}`).tap()
  await tapInDialog(page, '移除该成员')
  await tapInDialog(page, '移除')
  await expect(shown(page)).toContainText('未找到相关成员')
  await back(page)
  await expect(shown(page).locator('.badge')).toHaveCount(0)
})

test('the owner of a circle can appoint and dismiss admins, even if one of several appointments fails', async ({ page, backend }) => {
  const { id, owner, members, call } = await createCircle(backend, '三个帮手', 3)
  const [first, second, third] = members as [(typeof members)[0], (typeof members)[0], (typeof members)[0]]
  await startLoggedIn(page, backend, owner.mobile)
  await page.goto(`/#/circleSub/member/admin?id=${id}`)
  await button(page, '添加').tap()
  for (const { name } of [first, second]) await shown(page).getByRole('checkbox', { name }).tap()
  await page.route('**/circleAdmin/setUserAdmin', (route) => (route.request().postData()?.includes(first.userId) ? route.abort() : route.continue()))
  await button(page, '添加(2)').tap()
  await expect(toast(page)).toBeVisible()
  await expect(card(page, second.name)).toContainText('管理员')
  await expect(shown(page)).toContainText('共 2 位成员')

  // Admins can only manage ordinary members.
  await startLoggedIn(page, backend, second.mobile)
  await page.goto(`/#/circleSub/member/admin?id=${id}`)
  await expect(card(page, second.name)).toContainText('自己')
  await expect(button(page, '添加')).toHaveCount(0)
  await page.goto(`/#/circleSub/member/member?id=${id}`)
  await expect(button(page, `管理${third.name}`)).toBeVisible()
  await expect(card(page, owner.name).getByRole('button', { name: /^管理/ })).toHaveCount(0)

  await startLoggedIn(page, backend, owner.mobile)
  await page.goto(`/#/circleSub/member/admin?id=${id}`)
  await button(page, `管理${second.name}`).tap()
  await tapInDialog(page, '取消管理员')
  await tapInDialog(page, '确定')
  await expect(shown(page)).toContainText('共 1 位成员')
  const operators = await call<CircleUserRel[]>('/circleUserRel/list', { id, vests: '管理员,圈主' })
  expect(operators.map(({ userId }) => userId)).toEqual([owner.userId])
})

test('new rules of a circle are shown only after the server has confirmed them', async ({ page, backend }) => {
  const { id, owner, detail } = await createCircle(backend, '有规有矩')
  await startLoggedIn(page, backend, owner.mobile)
  await page.goto(`/#/circleSub/control/joinType?id=${id}`)
  const approval = shown(page).getByRole('switch')
  await expect(approval).toBeChecked()
  await page.route('**/circleAdmin/updateJoinType', (route) => route.abort(), { times: 1 })
  await approval.tap()
  await expect(toast(page)).toBeVisible()
  await expect(approval).toBeChecked()
  await approval.tap()
  await expect(approval).not.toBeChecked()

  await page.goto(`/#/circleSub/control/postType?id=${id}`)
  await expect(button(page, '保存')).toBeDisabled()
  await shown(page).getByRole('radio', { name: '仅支持圈友发布' }).tap()
  await button(page, '保存').tap()
  await expect(page.getByText('修改成功~')).toBeVisible()
  expect(await detail()).toMatchObject({ isJoinAuth: '0', noteRule: '1' })
})
