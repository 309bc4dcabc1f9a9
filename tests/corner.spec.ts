import type { Page } from '@playwright/test'
import { idOf } from '../server/seed/ids'
import { expect, test, top } from './app'
import { startLoggedIn } from './session'

const shown = (page: Page) => page.locator(top)
const tap = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).tap()
const answer = (page: Page, name: string) => page.getByRole('dialog').last().getByRole('button', { name, exact: true }).tap()

async function choosePicture(page: Page, button: string) {
  const chooser = page.waitForEvent('filechooser')
  await tap(page, button)
  await page.getByRole('button', { name: '从相册选择' }).tap()
  await (await chooser).setFiles('tests/stages/files/sideways.jpg')
}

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
  const store = /\/bucket\/$/
  let settle = () => {}
  await page.route(store, async (route) => {
    await new Promise<void>((resolve) => (settle = resolve))
    await route.abort()
  }, { times: 1 })
  await choosePicture(page, '添加照片')
  await expect(shown(page).locator('.media-tile')).toHaveCount(1)
  await tap(page, '提交')
  await expect(shown(page).getByRole('button', { name: '提交' })).toHaveAttribute('aria-busy', 'true')
  settle()
  await expect(page.getByText('文件上传失败,请稍后尝试')).toBeVisible()
  await expect(shown(page).getByRole('button', { name: '提交' })).not.toHaveAttribute('aria-busy', 'true')
  expect(complaints, 'nothing goes without the evidence').toEqual([])

  await choosePicture(page, '添加照片')
  await tap(page, '提交')
  await expect(page.getByText('投诉提交成功')).toBeVisible()
  await expect(shown(page)).toHaveAttribute('data-route', 'petSub/feed/index')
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
  await expect(shown(page)).toHaveAttribute('data-route', 'pages/login/login-yzm')
  await page.goBack()
  await expect(shown(page).getByRole('textbox', { name: '投诉内容' })).toHaveValue('登录不了')
  await tap(page, '提交')
  await expect(page.getByText('投诉提交成功')).toBeVisible()
})
