import { logIn, type Person } from '../server/testing'
import type { GroupDetail, UserGroup } from '../src/api/group'
import type { SentLog } from '../src/api/session'
import { button, dialog, expect, expectRoute, holdRequest, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const createGroup = ({ call }: Person, name: string) =>
  call<GroupDetail>('im/userGroup/create', { name, brief: '有猫就行', isPublic: 1 })
const eventsOf = async ({ call }: Person, { id }: GroupDetail) =>
  (await call<SentLog[]>('im/imMessageLog/search', { toBizId: id, toBizType: '群' })).map(({ content }) => content)

test('a guest can log in and join a group through a shared link', async ({ page, backend }) => {
  const [owner, me] = [await logIn(backend, '13933330001'), await logIn(backend, '13933330002')]
  const roof = await createGroup(owner, '屋顶晒太阳')
  const link = `/#/chatSub/group/facade?id=${roof.id}&from=${owner.userInfo.userId}`
  await page.goto(link)
  await expect(shown(page)).toContainText('屋顶晒太阳(1)')
  await button(page, '加入群聊').tap()
  await expectRoute(page, /login/)

  await startLoggedIn(page, backend, '13933330002')
  await page.goto(link)
  await button(page, '加入群聊').tap()
  await expect(dialog(page)).toContainText('入群成功')
  await tapInDialog(page, '我知道了')
  await button(page, '立即聊天').tap()
  await expect(shown(page)).toContainText(`${owner.userInfo.userName}邀请你加入了群聊`)
  await expect.poll(() => eventsOf(owner, roof)).toEqual([`${owner.userInfo.userName}邀请${me.userInfo.userName}加入了群聊`])
})

test('a user can find a group by its name and join it', async ({ page, backend }) => {
  const [owner, me] = [await logIn(backend, '13933330011'), await logIn(backend, '13933330012')]
  const [open, asking] = [await createGroup(owner, '纸箱研究会一'), await createGroup(owner, '纸箱研究会二')]
  await owner.request('im/userGroup/setInviteAudit', { id: asking.id, state: '1' })
  await startLoggedIn(page, backend, '13933330012')
  await page.goto('/#/chatSub/group/square')
  await button(page, '搜索群组ID或群组名称').tap()
  await shown(page).getByRole('searchbox').fill('纸箱研究会')

  const release = await holdRequest(page, '**/userGroup/joinGroup')
  const tapCard = (name: string) => button(page, new RegExp(name)).tap()
  await tapCard('研究会一')
  await tapInDialog(page, '加入群聊')
  await tapInDialog(page, '关闭')
  await tapCard('研究会二')
  await expect(dialog(page)).toContainText('纸箱研究会二 (1)')
  release()
  await expect(toast(page)).toHaveText('纸箱研究会一：入群成功')
  await tapInDialog(page, '加入群聊')
  await expect(dialog(page)).toContainText('申请已成功发送')
  await tapInDialog(page, '我知道了')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect.poll(async () => [await eventsOf(owner, open), await eventsOf(owner, asking)]).toEqual([[`${me.userInfo.userName}加入了群聊`], []])

  await tapCard('研究会一')
  await expect(dialog(page).getByRole('button', { name: '立即聊天' })).toBeVisible()
  await tapInDialog(page, '关闭')
  await tapCard('研究会二')
  await tapInDialog(page, '申请中')
  await tapInDialog(page, '撤回申请')
  await tapInDialog(page, '知道了')
  await expect(dialog(page).getByRole('button', { name: '加入群聊' })).toBeVisible()
})

test('a new group is created once and listed in its category', async ({ page, backend }) => {
  const me = await logIn(backend, '13933330021')
  await startLoggedIn(page, backend, '13933330021')
  await page.getByRole('button', { name: '消息' }).tap()
  await button(page, '创建群聊').tap()
  const create = button(page, '立即创建')
  await create.tap()
  await expect(page.getByRole('status')).toHaveText('群名称不能为空')
  await shown(page).getByPlaceholder('输入群名称').fill('凌晨四点半准时开饭的猫们🐱')
  await expect(shown(page)).toContainText('24/24')
  await shown(page).getByRole('textbox', { name: '群介绍' }).fill('谁家的也这样？')
  await button(page, /群类型/).tap()
  await button(page, '猫猫').tap()
  await button(page, '田园猫').tap()
  await button(page, '确认选择').tap()
  await expect(button(page, /群类型/)).toContainText('田园猫')
  await create.dblclick()
  await expectRoute(page, 'chatSub/room/multi')
  await expect(shown(page)).toContainText('群聊创建成功')

  expect(await me.call<UserGroup[]>('im/userGroup/myList')).toMatchObject([{ name: '凌晨四点半准时开饭的猫们'.slice(0, 12), labelName: '田园猫' }])
  await page.goBack()
  await page.getByRole('button', { name: '社区' }).tap()
  await button(page, '群聊广场').tap()
  await button(page, /^猫猫/).tap()
  await shown(page).getByRole('tab', { name: '最新' }).tap()
  await expect(button(page, /凌晨四点半/)).toContainText('<10人')
})

test('a chat of two users can be extended to a group', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend)
  await call('/attentionInfo/deleteV2', { id: await call('/attentionInfo/getByUserIdV2', { userId: '10002' }) })
  const openGroupForm = async (peer: string) => {
    await page.goto(`/#/chatSub/room/single?id=${peer}`)
    await button(page, '聊天设置').tap()
    await button(page, '创建群聊').tap()
  }
  await openGroupForm('10002')
  await expect(toast(page), 'only friends can be added to a group').toContainText('互相关注以后')
  await openGroupForm('10004')
  await expect(shown(page).getByRole('checkbox', { name: '老周遛狗记' })).toBeChecked()
  await shown(page).getByRole('checkbox', { name: '许医生聊宠物' }).tap()
  await button(page, /^完成/).tap()
  await expectRoute(page, 'chatSub/room/multi')
  await expect(shown(page).getByRole('heading', { level: 1 })).toContainText('(3)')

  await button(page, '聊天设置').tap()
  await button(page, '群公告').tap()
  await button(page, '发布').tap()
  await shown(page).getByRole('textbox').fill('周六八点')
  await button(page, '确认').tap()
  await button(page, /周六八点/).tap()
  await button(page, '编辑').tap()
  await shown(page).getByRole('textbox').fill('周六九点')
  await button(page, '确认').tap()
  await expectRoute(page, 'chatSub/group/notice/detail')
  await expect(shown(page).getByRole('article')).toContainText('周六九点')
})
