import type { Page } from '@playwright/test'
import { idOf } from '../server/seed/ids'
import { button, expect, expectRoute, holdRequest, pickPhoto, shown, tapInDialog, test } from './app'
import { startLoggedIn } from './session'

const addEvidence = (page: Page) => pickPhoto(page, button(page, '添加照片'), page.getByRole('button', { name: '从相册选择' }))

test('a complaint is sent only after its evidence is uploaded', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13922220001')
  const id = idOf('pet', 'dahuang-avatar')
  await page.goto(`/#/petSub/feed/index?id=${id}`)
  await button(page, '分享').tap()
  await tapInDialog(page, '举报')
  await button(page, '恶意营销').tap()
  await button(page, '提交').tap()
  await expect(page.getByText('描述不能为空哦！')).toBeVisible()
  await shown(page).getByRole('textbox', { name: '投诉内容' }).fill('它什么都没做，就是太可爱')

  const complaints: string[] = []
  page.on('request', (request) => request.url().endsWith('/user/complain') && complaints.push(request.postData() ?? ''))
  await page.route('**/bucket/', (route) => route.abort(), { times: 2 })
  const fail = await holdRequest(page, '**/bucket/', 'abort')
  await addEvidence(page)
  await expect(shown(page).locator('.media-tile')).toHaveCount(1)
  await button(page, '提交').tap()
  await expect(shown(page).getByRole('button', { name: '提交' })).toHaveAttribute('aria-busy', 'true')
  fail()
  await expect(page.getByText('文件上传失败,请稍后尝试')).toBeVisible()
  await expect(shown(page).getByRole('button', { name: '提交' })).not.toHaveAttribute('aria-busy', 'true')
  expect(complaints, 'nothing is sent without the evidence').toEqual([])

  await addEvidence(page)
  await button(page, '提交').tap()
  await expect(page.getByText('投诉提交成功')).toBeVisible()
  await expectRoute(page, 'petSub/feed/index')
  expect(complaints).toHaveLength(1)
  expect(JSON.parse(complaints[0] ?? '')).toMatchObject({ businessType: '4', businessId: id, type: '恶意营销', phone: '', imageList: [{ mediaUrl: expect.stringContaining('/bucket/') as unknown }] })
})

test('a guest can send a complaint, and the form is kept after an error', async ({ page }) => {
  await page.goto('/#/pagesSub/complain/index')
  await button(page, '其他').tap()
  await shown(page).getByRole('textbox', { name: '投诉内容' }).fill('登录不了')
  await page.route('**/user/complain', (route) => route.fulfill({ json: { retCode: '000000', data: '' } }), { times: 1 })
  await button(page, '提交').tap()
  await expect(page.getByText('提交失败，请联系客服')).toBeVisible()
  await button(page, '添加照片').tap()
  await expectRoute(page, 'pages/login/login-yzm')
  await page.goBack()
  await expect(shown(page).getByRole('textbox', { name: '投诉内容' })).toHaveValue('登录不了')
  await button(page, '提交').tap()
  await expect(page.getByText('投诉提交成功')).toBeVisible()
})
