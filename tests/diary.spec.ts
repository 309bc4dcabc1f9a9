import type { Page } from '@playwright/test'
import type { PetInfo } from '../src/api/pet'
import { Format } from '../src/utils/dates'
import { expect, expectRoute, openRoute, shown, test } from './app'
import { startLoggedIn } from './session'

const tap = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name }).first().tap()
const pick = (page: Page, name: string) => page.getByRole('dialog').getByRole('radio', { name, exact: true }).tap()
const cards = (page: Page) => shown(page).locator('.diary-card')

test('a diary record can be added, edited and deleted', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await openRoute(page, 'petSub/diary/cleanList')
  await tap(page, '请选择宠物')
  await pick(page, '汤圆')
  await expect(cards(page).first()).toBeVisible()
  // A phone may reload the app when memory is low. After this, the list must still show the chosen pet.
  await page.reload()
  await expect(cards(page).first()).toBeVisible()

  // The menu opens automatically. Its buttons must not move, because the user may be about to tap one.
  const first = shown(page).getByRole('button', { name: '剪指甲', exact: true })
  const place = await first.boundingBox()
  await shown(page).getByRole('button', { name: '收起' }).waitFor()
  expect(await first.boundingBox()).toEqual(place)

  await tap(page, '毛发护理')
  await expectRoute(page, 'petSub/diary/hair')
  await tap(page, '保存')
  await expect(page.getByRole('status')).toHaveText('请选择护理类型')
  await tap(page, /^护理类型/)
  await pick(page, '自定义')
  await shown(page).getByPlaceholder('请输入自定义内容').fill('修剪脚毛')
  await shown(page).getByRole('textbox', { name: '描述' }).fill('一根一根地剪')
  await page.goBack()
  await page.getByRole('dialog').getByRole('button', { name: '存草稿' }).tap()
  await expectRoute(page, 'petSub/diary/cleanList')
  await tap(page, '毛发护理')
  await page.getByRole('dialog').getByRole('button', { name: '继续编辑' }).tap()
  await expect(shown(page).getByPlaceholder('请输入自定义内容')).toHaveValue('修剪脚毛')
  // After this reload, the page with the list isn't loaded yet, so the form can't notify the list of the new record.
  await page.reload()
  await page.getByRole('dialog').getByRole('button', { name: '继续编辑' }).tap()
  await tap(page, '保存')
  await page.getByRole('dialog').getByText('发布"汤圆"档案?').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()

  // The app returns to the list nevertheless, and the list shows only records with the same tag as the new record ("毛发护理").
  await expectRoute(page, 'petSub/diary/cleanList')
  await expect(shown(page).getByRole('button', { name: '毛发护理' }).first()).toBeVisible()
  await expect(cards(page).first()).toContainText('修剪脚毛一根一根地剪')

  await cards(page).first().tap()
  await tap(page, '更多')
  await page.getByRole('dialog').getByRole('button', { name: '编辑' }).tap()
  await expect(shown(page).getByPlaceholder('请输入自定义内容')).toHaveValue('修剪脚毛')
  await tap(page, /^护理类型/)
  await pick(page, '梳毛')
  await expect(shown(page).getByPlaceholder('请输入自定义内容')).toBeHidden()
  await tap(page, '保存')
  await expectRoute(page, 'petSub/diary/detail')
  await expect(shown(page).locator('main')).toContainText('梳毛一根一根地剪')

  await tap(page, '更多')
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).tap()
  await page.getByRole('dialog', { name: '提示' }).getByRole('button', { name: '删除' }).tap()
  await expectRoute(page, 'petSub/diary/cleanList')
  await expect(shown(page).getByText('一根一根地剪')).toHaveCount(0)
})

test('a weight is entered in kilograms and appears in the timeline', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend)
  const pet = (await call<{ list: PetInfo[] }>('/petInfo/list')).list.find(({ petName }) => petName === '布丁')
  const typed = { title: '体重', subTitle: '7.kg', weight: 7 }
  await call('/petRecord/add', { petId: pet?.petId, type: '养育', tag: '体重', recordDate: Format(new Date(), 'yyyy-MM-dd HH:mm:00'), dataExt: JSON.stringify(typed) })
  await openRoute(page, 'petSub/diary/weight')
  await tap(page, /^记录宠物/)
  await pick(page, '布丁')
  await tap(page, /^宠物体重/)
  for (const key of ['1', '0', '0', '9', '小数点', '删除', '删除', '删除', '7', '小数点', '1', '5']) await page.getByRole('group', { name: '宠物体重' }).getByRole('button', { name: key, exact: true }).tap()
  await expect(shown(page).getByRole('button', { name: /^宠物体重/ })).toContainText('17.15 KG')
  await tap(page, '收起键盘')
  await tap(page, '保存')
  await expectRoute(page, 'petSub/diary/fosterList')
  await expect(cards(page).first()).toContainText('体重17.15kg')
  await expect(cards(page).nth(1)).toContainText('体重7kg')
})

test('a user without a pet is led to the page for adding one', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13977770020')
  await openRoute(page, 'petSub/diary/weight')
  await tap(page, /^记录宠物/)
  await page.getByRole('dialog').getByRole('button', { name: '立即创建' }).tap()
  await expectRoute(page, 'petSub/my/list')
})
