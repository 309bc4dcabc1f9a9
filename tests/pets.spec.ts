import type { Locator, Page } from '@playwright/test'
import type { PetInfo } from '../src/api/pet'
import { button, dialog, expect, expectRoute, middleOf, openRoute, pickAvatar, shown, tapInDialog, test, toast, touchInput } from './app'
import { startLoggedIn } from './session'

const choose = (page: Page, name: string) => shown(page).getByRole('radio', { name, exact: true }).tap()

/** Fills in the first step of the form for a new pet: the avatar and the name. */
async function fillNameStep(page: Page, name: string) {
  await pickAvatar(page, '选择头像')
  await shown(page).getByPlaceholder('请输入宠物名字').fill(name)
  await button(page, '下一步').tap()
}

/** Drags an element by `left` pixels to the left, or by `down` pixels down. */
async function drag(page: Page, what: Locator, { left = 0, down = 0 }) {
  const [finger, [x, y]] = [await touchInput(page), await middleOf(what)]
  await finger.down(x, y)
  for (let moved = 10; moved <= left + down; moved += 10) await finger.move(x - (left && moved), y + (down && moved))
  await finger.up()
}

/** Drags the weight ruler to the left, and gives it time to stop. */
async function dragRuler(page: Page, distance: number) {
  await drag(page, shown(page).locator('.weight-ruler'), { left: distance })
  await page.waitForTimeout(300)
}

/** Fills in all steps of the form for a new pet, up to the step for the weight. */
async function fillStepsBeforeWeight(page: Page, name: string) {
  await fillNameStep(page, name)
  await choose(page, '狗狗')
  await button(page, '下一步').tap()
  await shown(page).getByRole('searchbox').fill('边境')
  await button(page, '边境牧羊犬').tap()
  await button(page, '下一步').tap()
  await choose(page, '女孩子')
  await button(page, '下一步').tap()
  await choose(page, '未绝育')
  await button(page, '下一步').tap()
  for (const day of ['出生', '到家']) {
    await button(page, `请选择宠物的${day}日期`).tap()
    if (day === '出生') {
      const years = dialog(page).locator('.van-picker-column').first()
      // Waits until the date picker is open. The test then confirms the date while the wheel is still turning, as users do.
      await years.tap({ trial: true })
      await drag(page, years, { down: 120 })
    }
    await tapInDialog(page, '确定')
    await button(page, '下一步').tap()
  }
  await expectRoute(page, 'petSub/create/weight')
}

test('a new pet is added once, with the weight that is shown', async ({ page, backend }) => {
  test.slow()
  await startLoggedIn(page, backend, '13800000011')
  await openRoute(page, 'petSub/my/list')
  await button(page, '添加宠物档案').tap()
  await fillStepsBeforeWeight(page, '跳跳')

  // The app must always send the weight that it shows, even if the ruler is still moving.
  const sent: Partial<PetInfo>[] = []
  await page.route('**/petInfo/add', (request) => {
    sent.push(request.request().postDataJSON() as PetInfo)
    if (sent.length === 1) return request.fulfill({ status: 502, body: '<html>' })
    setTimeout(() => request.continue(), 1000)
  })
  await button(page, '完成').tap()
  await expect(page.getByText(/失败/)).toBeVisible()

  const figure = shown(page).locator('.weight-figure')
  await dragRuler(page, 0)
  await expect(figure).toHaveText('2.22kg')
  await dragRuler(page, 160)
  await expect(figure).toHaveText(/^[3-9](\.\d)?kg$/)
  // The marks of the ruler are 15 pixels apart, and ten marks are one kilogram, so one kilogram is 150 pixels.
  const rulerWeight = () => shown(page).locator('.weight-ruler > div').evaluate(({ scrollLeft }) => Math.round(scrollLeft / 1.5) / 100)
  await expect(async () => expect(await rulerWeight()).toBe(parseFloat(await figure.innerText()))).toPass()

  await figure.tap()
  for (const key of ['1', '5', '0', '7']) await button(page, key).tap()
  await expect(figure).toHaveText('100kg')
  await button(page, '收起键盘').tap()
  await figure.tap()
  for (const key of ['4', '小数点', '0', '3', '9']) await button(page, key).tap()
  await shown(page).getByRole('button', { name: '完成' }).evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })
  // The user can't go back while the pet is being saved. After that, going back closes all steps of the form at once.
  await page.goBack()
  await expectRoute(page, 'petSub/create/weight')
  await expect(toast(page)).toContainText('保存完成')
  await page.goBack()
  await expectRoute(page, 'petSub/my/list')
  await expect(shown(page)).toContainText('跳跳未绝育4.03kg')
  expect(sent.map(({ weight }) => weight)).toEqual([2220, 4030])
  expect(sent[1]).toMatchObject({ petName: '跳跳', petType: 2, varietyType: '边境牧羊犬', sex: 2, isSterilization: 0, isMarried: '0' })
  expect(Number(sent[1]?.birthDate?.slice(0, 4))).toBeLessThan(new Date().getFullYear())

  await page.goForward()
  await expectRoute(page, 'petSub/create/avatar')
})

test('a reload while adding a pet starts again with the first step', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13800000013')
  await openRoute(page, 'petSub/create/avatar')
  await fillNameStep(page, '团团')
  await button(page, '下一步').tap()
  await expectRoute(page, 'petSub/create/pick-species')
  await page.goBack()
  await expect(button(page, '下一步')).toBeDisabled()
  // After a reload, the form behind the list of breeds is no longer open. So the app opens the first step of the form.
  await button(page, /请选择品种/).tap()
  await expectRoute(page, 'petSub/create/pick-species')
  await page.reload()
  await expectRoute(page, 'petSub/create/avatar')
  await page.goBack()
  await expectRoute(page, 'pages/home/home')
})

test('a pet can be edited and deleted, and its weight stays exact', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend)
  const list = async () => (await call<{ list: PetInfo[] }>('/petInfo/list')).list
  const [pet] = await list()
  await call('/petInfo/update', { ...pet, weight: 30_005 })

  await page.reload()
  await openRoute(page, 'petSub/my/list')
  const card = shown(page).locator('.my-pet').first()
  await card.getByRole('button', { name: '编辑资料' }).tap()
  await shown(page).getByRole('button', { name: '宠物名字' }).tap()
  await shown(page).getByRole('textbox').fill('布丁&#1')
  await button(page, '确认').tap()
  await button(page, /一句话描述/).tap()
  await shown(page).getByRole('textbox').tap()
  await page.keyboard.type('见冰箱就坐下')
  await page.goBack()
  await tapInDialog(page, '继续编辑')
  await button(page, '确认').tap()
  await expect(button(page, /一句话描述/)).toContainText('见冰箱就坐下')
  await choose(page, '不清楚')
  await choose(page, '有')
  await button(page, '保存编辑').tap()
  await expectRoute(page, 'petSub/my/list')
  await expect(card).toContainText('布丁&#1不清楚30.005kg')
  expect((await list())[0]).toMatchObject({ weight: 30_005, isMarried: '1' })

  await card.getByRole('button', { name: '编辑资料' }).tap()
  await shown(page).getByRole('button', { name: '宠物体重' }).tap()
  for (const key of ['删除', '删除', '删除', '删除', '删除', '5', '1']) await button(page, key).tap()
  await expect(page.getByText('体重超标')).toBeVisible()
  await choose(page, '已绝育')
  await button(page, '保存编辑').tap()
  await expect(card).toContainText('已绝育35kg')
  expect((await list())[0]).toMatchObject({ weight: 35_000, isMarried: '0' })

  await card.getByRole('button', { name: '删除' }).tap()
  await tapInDialog(page, '取消')
  await card.getByRole('button', { name: '删除' }).tap()
  await tapInDialog(page, '确定')
  await expect(shown(page).locator('.my-pet')).toHaveCount(1)
  await expect(shown(page).getByRole('button', { name: '删除' })).toHaveCount(0)
})

test('the page of a pet leads to the cans of the user and to the vaccination form', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13966660001')
  await call('/petInfo/add', { petName: '小麦', avatarUrl: '/world/boluo-avatar.webp', petType: 1, varietyType: '中华田园猫', sex: 2, isSterilization: '0', birthDate: '2024-10-20', homeDate: '2024-12-20', weight: 1100 })
  await page.goto('/#/petSub/my/list')
  await button(page, /小麦/).first().tap()
  await expectRoute(page, 'petSub/feed/index')
  await button(page, '我的罐头').tap()
  await expectRoute(page, 'pagesSub/canned/index')
  await page.goBack()
  await shown(page).getByRole('tab', { name: '日记' }).tap()
  await button(page, '疫苗').tap()
  await expectRoute(page, 'petSub/diary/vaccine')
})
