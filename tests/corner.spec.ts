import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { idOf } from '../server/seed/ids'
import { logIn, publish } from '../server/testing'
import type { UserInfo } from '../src/api/user'
import { answer, expect, hold, isOn, notice, open, pickFile, shown, test } from './app'
import { startLoggedIn } from './session'

const tap = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).tap()

const addEvidence = (page: Page) => pickFile(page, shown(page).getByRole('button', { name: '添加照片' }), page.getByRole('button', { name: '从相册选择' }))

const bucket = /\/bucket\/$/

test('a complaint names what it is about and waits for its evidence', async ({ page, world }) => {
  await startLoggedIn(page, world, '13922220001')
  const id = idOf('pet', 'dahuang-avatar')
  await page.goto(`/#/petSub/feed/index?id=${id}`)
  await tap(page, '分享')
  await answer(page, '举报')
  await tap(page, '恶意营销')
  await tap(page, '提交')
  await expect(page.getByText('描述不能为空哦！')).toBeVisible()
  await shown(page).getByRole('textbox', { name: '投诉内容' }).fill('它什么都没做，就是太可爱')

  const complaints: string[] = []
  page.on('request', (request) => request.url().endsWith('/user/complain') && complaints.push(request.postData() ?? ''))
  await page.route(bucket, (route) => route.abort(), { times: 2 })
  const fail = await hold(page, bucket, 'abort')
  await addEvidence(page)
  await expect(shown(page).locator('.media-tile')).toHaveCount(1)
  await tap(page, '提交')
  await expect(shown(page).getByRole('button', { name: '提交' })).toHaveAttribute('aria-busy', 'true')
  fail()
  await expect(page.getByText('文件上传失败,请稍后尝试')).toBeVisible()
  await expect(shown(page).getByRole('button', { name: '提交' })).not.toHaveAttribute('aria-busy', 'true')
  expect(complaints, 'nothing goes without the evidence').toEqual([])

  await addEvidence(page)
  await tap(page, '提交')
  await expect(page.getByText('投诉提交成功')).toBeVisible()
  await isOn(page, 'petSub/feed/index')
  expect(complaints).toHaveLength(1)
  expect(JSON.parse(complaints[0] ?? '')).toMatchObject({ businessType: '4', businessId: id, type: '恶意营销', phone: '', imageList: [{ mediaUrl: expect.stringContaining('/bucket/') as unknown }] })
})

test('guests are heard too; what the server does not take stays in the form', async ({ page }) => {
  await page.goto('/#/pagesSub/complain/index')
  await tap(page, '其他')
  await shown(page).getByRole('textbox', { name: '投诉内容' }).fill('登录不了')
  await page.route('**/user/complain', (route) => route.fulfill({ json: { retCode: '000000', data: '' } }), { times: 1 })
  await tap(page, '提交')
  await expect(page.getByText('提交失败，请联系客服')).toBeVisible()
  await tap(page, '添加照片')
  await isOn(page, 'pages/login/login-yzm')
  await page.goBack()
  await expect(shown(page).getByRole('textbox', { name: '投诉内容' })).toHaveValue('登录不了')
  await tap(page, '提交')
  await expect(page.getByText('投诉提交成功')).toBeVisible()
})

test('a profile is changed by one hand at a time: nothing old comes back, whoever else changes it', async ({ page, world }) => {
  const { tell, userInfo } = await startLoggedIn(page, world, '13922220002')
  const profile = async () => (await tell<{ userInfo: UserInfo }>('/user/getUserInfo')).userInfo
  await page.goto(`/#/pagesSub/user/detail?id=${userInfo.userId}`)
  await tap(page, '编辑资料')

  const saveAvatar = await hold(page, '**/user/upAvatar')
  await pickFile(page, shown(page).getByRole('button', { name: '头像' }))
  const isOnItsWay = page.waitForRequest('**/user/upAvatar')
  await tap(page, '完成')
  await isOnItsWay
  // On another phone the name changes; here the sex, while the new picture is still being saved.
  await tell('/user/upUserName', { name: '另一部手机' })
  await shown(page).getByRole('button', { name: '性别' }).tap()
  await page.getByRole('dialog').getByRole('radio', { name: '女' }).tap()
  saveAvatar()
  await expect(shown(page).getByRole('button', { name: '性别' })).toContainText('女')
  await expect(shown(page).getByRole('button', { name: '昵称' })).toContainText('另一部手机')
  expect(await profile()).toMatchObject({ userName: '另一部手机', sex: 2, avatarUrl: expect.stringContaining('/bucket/') })

  await shown(page).getByRole('button', { name: '昵称' }).tap()
  const [field, save] = [shown(page).getByRole('textbox'), shown(page).getByRole('button', { name: '保存' })]
  await field.fill('橘 猫')
  await expect(save).toBeDisabled()
  // A tap on the button needn't end the word that is being composed.
  await field.fill('')
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: 'ju mao', selectionStart: 6, selectionEnd: 6 })
  await save.evaluate((tapped: HTMLElement) => tapped.click())
  await expect(notice(page)).toContainText('昵称不能包含特殊字符')
  const idea = shown(page).locator('.chip').first()
  const name = await idea.innerText()
  await idea.tap()
  await save.tap()
  await shown(page).getByRole('button', { name: '个性签名' }).tap()
  await field.fill('100%爱猫')
  await expect(shown(page).getByRole('alert')).toHaveText('签名不能包含特殊字符')
  await field.fill('')
  await save.tap()
  await isOn(page, 'pagesSub/user-edit/index')
  expect(await profile()).toMatchObject({ userName: name, profiles: '', sex: 2 })

  // A picture that was just chosen is saved also for who leaves at once.
  const store = await hold(page, bucket)
  const before = (await profile()).avatarUrl
  await pickFile(page, shown(page).getByRole('button', { name: '头像' }))
  const isStoring = page.waitForRequest(bucket)
  await tap(page, '完成')
  await isStoring
  await page.goBack()
  await expect(shown(page).getByRole('heading', { level: 2 })).toContainText(name)
  store()
  await expect.poll(async () => (await profile()).avatarUrl).not.toBe(before)

  // So is the one at the head of their page, which shows it also where it was opened anew meanwhile.
  const storeHead = await hold(page, bucket)
  await pickFile(page, shown(page).getByRole('button', { name: '更换背景图' }))
  const isHeadStoring = page.waitForRequest(bucket)
  await tap(page, '完成')
  await isHeadStoring
  await page.goBack()
  await isOn(page, 'pages/home/home')
  await open(page, `pagesSub/user/detail?id=${userInfo.userId}`)
  const head = shown(page).locator('img').first()
  const former = (await head.getAttribute('src')) ?? ''
  storeHead()
  await expect(head).not.toHaveAttribute('src', former)
})

test('a card that was saved leads whoever scans it to the person', async ({ page, world }) => {
  await startLoggedIn(page, world, '13922220003')
  await page.goto('/#/pagesSub/user/detail?id=10008')
  await tap(page, '更多')
  await answer(page, 'TA的二维码')
  const saving = page.waitForEvent('download')
  await tap(page, '保存到手机')
  const buffer = await readFile(await (await saving).path())

  await page.goto('/#/pages/home/home?cur=4')
  await tap(page, '扫一扫')
  const picking = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).tap()
  await (await picking).setFiles({ name: 'card.jpg', mimeType: 'image/jpeg', buffer })
  await isOn(page, 'pages/my/my-info')
  await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText('王阿姨的后院')
})

test('an application says all that it has to, and why the last one failed', async ({ page, world }) => {
  await startLoggedIn(page, world, '13922220004')
  await page.route('**/authInfo/isAuth', (route) => route.fulfill({ json: { retCode: '000000', data: { isAuth: 2, reason: ' 公司官网打不开 ' } } }))
  await page.goto('/#/pagesSub/certificate/index?type=1')
  await expect(shown(page)).toContainText('审核未通过结果: 公司官网打不开')
  const filled = { 机构名称: '有家救助', 公司负责人: '周敏', 公司官网: 'https://home.example', 联系方式: '021-5555', 机构地址: '上海市', 邮箱: 'a@home.example', 认证描述: '救助流浪动物' }
  for (const [label, text] of Object.entries(filled)) {
    await tap(page, '提交')
    await expect(notice(page)).toHaveText(`${label.replace('机构地址', '公司地址')}不能为空`)
    await shown(page).getByRole('textbox', { name: label }).fill(text)
  }
  const sent = page.waitForRequest('**/authInfo/add')
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toEqual({ authType: 2, name: '有家救助', truename: '周敏', link: 'https://home.example', mobile: '021-5555', address: '上海市', email: 'a@home.example', authDesc: '救助流浪动物' })
  await expect(page.getByText('提交成功~')).toBeVisible()
  await isOn(page, 'pages/home/home')
})

test('what was collected is found again; what its author has deleted is taken out with two taps', async ({ page, world }) => {
  const [reader, writer] = [await logIn(world, '13922220005'), await logIn(world, '13922220006')]
  const ids: string[] = []
  for (const content of ['留着慢慢看', '马上就删', '看过就好']) ids.push(await publish(writer, { content }))
  for (const businessId of ids) await reader.ask('/userStar/add', { businessId, businessType: 1, type: 0 })
  await writer.ask('/dynamicInfo/delete', { id: ids[1] })

  await startLoggedIn(page, world, '13922220005')
  await page.goto('/#/pages/home/home?cur=4')
  await shown(page).getByRole('button', { name: /3\s*收藏/ }).tap()
  const cards = shown(page).locator('.feed-card')
  await expect(cards).toHaveCount(3)
  await tap(page, '该动态已删除')
  await answer(page, '确定')
  await expect(cards).toHaveText([/看过就好/, /留着慢慢看/])

  // On the post's own page it is liked, and taken out.
  await cards.first().locator('.feed-cover').tap()
  await tap(page, '点赞')
  await expect(shown(page).getByRole('button', { name: '点赞', exact: true })).toHaveAttribute('aria-pressed', 'true')
  await page.goBack()
  await expect(cards.first().locator('.feed-like')).toHaveAttribute('aria-pressed', 'true')
  await cards.first().locator('.feed-cover').tap()
  await shown(page).getByRole('button', { name: '收藏', exact: true }).tap()
  await expect(page.getByText('取消收藏')).toBeVisible()
  await page.goBack()
  await expect(cards).toHaveText([/留着慢慢看/])
})

test('only the server can say that this is the latest version', async ({ page }) => {
  const news = '**/appUpdate/news'
  await page.route(news, (route) => route.abort())
  await page.goto('/#/pagesSub/about/about')
  await tap(page, '检查更新')
  await expect(page.getByText(/检查更新失败|网络连接断开/)).toBeVisible()
  await page.unroute(news)
  await tap(page, '检查更新')
  await expect(page.getByText('已经是最新版本')).toBeVisible()
  const lastVersion = { versionName: '99.0', forceUpdate: 1, updateType: 1, apkUrl: '', fileSize: '12M', upDesc: '跑得更快' }
  await page.route(news, (route) => route.fulfill({ json: { retCode: '000000', data: lastVersion } }))
  await page.reload()
  await shown(page).getByRole('button', { name: '检查更新 有新版本' }).tap()
  await expect(page.getByRole('dialog')).toContainText('跑得更快')
  await answer(page, '跳过次版本')
  await page.reload()
  await tap(page, '检查更新')
  await expect(page.getByText('您已跳过新版本 V99.0')).toBeVisible()
})
