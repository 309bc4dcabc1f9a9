import type { UserInfo } from '../src/api/user'
import { button, expect, expectRoute, holdRequest, openRoute, pickPhoto, shown, test, toast, waitForScroll } from './app'
import { startLoggedIn } from './session'

test('editing the profile does not undo changes from another phone', async ({ page, backend }) => {
  const { call, userInfo } = await startLoggedIn(page, backend, '13922220002')
  const profile = async () => (await call<{ userInfo: UserInfo }>('/user/getUserInfo')).userInfo
  await page.goto(`/#/pagesSub/user/detail?id=${userInfo.userId}`)
  await button(page, '编辑资料').tap()

  const saveAvatar = await holdRequest(page, '**/user/upAvatar')
  await pickPhoto(page, shown(page).getByRole('button', { name: '头像' }))
  const avatarRequest = page.waitForRequest('**/user/upAvatar')
  await button(page, '完成').tap()
  await avatarRequest
  // While the new avatar is still being saved, the user changes the name on another phone, and the gender on this phone.
  await call('/user/upUserName', { name: '另一部手机' })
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
  // The user taps "保存" while still typing a word with an input method. The app must check this unfinished word, too.
  await field.fill('')
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: 'ju mao', selectionStart: 6, selectionEnd: 6 })
  await save.evaluate((tapped: HTMLElement) => tapped.click())
  await expect(toast(page)).toContainText('昵称不能包含特殊字符')
  const idea = shown(page).locator('.chip').first()
  const name = await idea.innerText()
  await idea.tap()
  await save.tap()
  await shown(page).getByRole('button', { name: '个性签名' }).tap()
  await field.fill('100%爱猫')
  await expect(shown(page).getByRole('alert')).toHaveText('签名不能包含特殊字符')
  await field.fill('')
  await save.tap()
  await expectRoute(page, 'pagesSub/user-edit/index')
  expect(await profile()).toMatchObject({ userName: name, profiles: '', sex: 2 })

  // A new avatar is saved even if the user leaves the page at once.
  const continueUpload = await holdRequest(page, '**/bucket/')
  const before = (await profile()).avatarUrl
  await pickPhoto(page, shown(page).getByRole('button', { name: '头像' }))
  const avatarUpload = page.waitForRequest('**/bucket/')
  await button(page, '完成').tap()
  await avatarUpload
  await page.goBack()
  await expect(shown(page).getByRole('heading', { level: 2 })).toContainText(name)
  continueUpload()
  await expect.poll(async () => (await profile()).avatarUrl).not.toBe(before)

  // A new cover picture appears even if the user leaves the page during the upload and opens it again.
  const continueCoverUpload = await holdRequest(page, '**/bucket/')
  await pickPhoto(page, shown(page).getByRole('button', { name: '更换背景图' }))
  const coverUpload = page.waitForRequest('**/bucket/')
  await button(page, '完成').tap()
  await coverUpload
  await page.goBack()
  await expectRoute(page, 'pages/home/home')
  await openRoute(page, `pagesSub/user/detail?id=${userInfo.userId}`)
  const head = shown(page).locator('img').first()
  const former = (await head.getAttribute('src')) ?? ''
  continueCoverUpload()
  await expect(head).not.toHaveAttribute('src', former)
})

test('a user can try on, wear and remove a pendant', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13922220002')
  await page.goto('/#/pages/home/home?cur=4')
  await button(page, '头像').tap()
  const save = button(page, '保存')
  const pendant = shown(page).locator('.pendant-self .user-pendant')
  await waitForScroll(shown(page).locator('.pendant-page .scroll-area'), () => shown(page).getByRole('tab', { name: '荣誉' }).tap())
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
