import type { Locator, Page } from '@playwright/test'
import type { PetInfo } from '../src/api/pet'
import { answer, button, dialog, expect, fingerOn, isOn, middleOf, notice, open, pickAvatar, shown, test } from './app'
import { startLoggedIn } from './session'

const tap = (page: Page, name: string) => button(page, name).tap()
const choose = (page: Page, name: string) => shown(page).getByRole('radio', { name, exact: true }).tap()

/** Says who the new pet is, with a picture of its own. */
async function nameIt(page: Page, name: string) {
  await pickAvatar(page, '选择头像')
  await shown(page).getByPlaceholder('请输入宠物名字').fill(name)
  await tap(page, '下一步')
}

/** A finger rests on something, then draws it to the left or down. */
async function pull(page: Page, what: Locator, { left = 0, down = 0 }) {
  const [finger, [x, y]] = [await fingerOn(page), await middleOf(what)]
  await finger.down(x, y)
  for (let moved = 10; moved <= left + down; moved += 10) await finger.move(x - (left && moved), y + (down && moved))
  await finger.up()
}

/** Weighs with the ruler. */
async function draw(page: Page, distance: number) {
  await pull(page, shown(page).locator('.weight-ruler'), { left: distance })
  await page.waitForTimeout(300)
}

/** Answers everything up to the weight. */
async function introduce(page: Page, name: string) {
  await nameIt(page, name)
  await choose(page, '狗狗')
  await tap(page, '下一步')
  await shown(page).getByRole('searchbox').fill('边境')
  await tap(page, '边境牧羊犬')
  await tap(page, '下一步')
  await choose(page, '女孩子')
  await tap(page, '下一步')
  await choose(page, '未绝育')
  await tap(page, '下一步')
  for (const day of ['出生', '到家']) {
    await tap(page, `请选择宠物的${day}日期`)
    if (day === '出生') {
      const years = dialog(page).locator('.van-picker-column').first()
      // The sheet slides in first. Nobody waits until a wheel has come to rest.
      await years.tap({ trial: true })
      await pull(page, years, { down: 120 })
    }
    await answer(page, '确定')
    await tap(page, '下一步')
  }
  await isOn(page, 'petSub/create/weight')
}

test('a new pet is introduced step by step, once, with the weight that is shown', async ({ page, world }) => {
  test.slow()
  await startLoggedIn(page, world, '13800000011')
  await open(page, 'petSub/my/list')
  await tap(page, '添加宠物档案')
  await introduce(page, '跳跳')

  // What is shown is sent, though the ruler is still on its way there.
  const sent: Partial<PetInfo>[] = []
  await page.route('**/petInfo/add', (request) => {
    sent.push(request.request().postDataJSON() as PetInfo)
    if (sent.length === 1) return request.fulfill({ status: 502, body: '<html>' })
    setTimeout(() => request.continue(), 1000)
  })
  await tap(page, '完成')
  await expect(page.getByText(/失败/)).toBeVisible()

  const figure = shown(page).locator('.weight-figure')
  await draw(page, 0)
  await expect(figure).toHaveText('2.22kg')
  await draw(page, 160)
  await expect(figure).toHaveText(/^[3-9](\.\d)?kg$/)
  // Marks are 15 px apart, ten to a kilogram.
  const offset = () => shown(page).locator('.weight-ruler > div').evaluate(({ scrollLeft }) => Math.round(scrollLeft / 1.5) / 100)
  await expect.poll(async () => (await offset()) === parseFloat(await figure.innerText())).toBe(true)

  await figure.tap()
  for (const key of ['1', '5', '0', '7']) await tap(page, key)
  await expect(figure).toHaveText('100kg')
  await tap(page, '收起键盘')
  await figure.tap()
  for (const key of ['4', '小数点', '0', '3', '9']) await tap(page, key)
  await shown(page).getByRole('button', { name: '完成' }).evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })
  // Whoever goes back meanwhile stays until it is done, and then leaves the whole road at once.
  await page.goBack()
  await isOn(page, 'petSub/create/weight')
  await expect(notice(page)).toContainText('保存完成')
  await page.goBack()
  await isOn(page, 'petSub/my/list')
  await expect(shown(page)).toContainText('跳跳未绝育4.03kg')
  expect(sent.map(({ weight }) => weight)).toEqual([2220, 4030])
  expect(sent[1]).toMatchObject({ petName: '跳跳', petType: 2, varietyType: '边境牧羊犬', sex: 2, isSterilization: 0, isMarried: '0' })
  expect(Number(sent[1]?.birthDate?.slice(0, 4))).toBeLessThan(new Date().getFullYear())

  await page.goForward()
  await isOn(page, 'petSub/create/avatar')
})

test('a reload in the middle begins again with the first step', async ({ page, world }) => {
  await startLoggedIn(page, world, '13800000013')
  await open(page, 'petSub/create/avatar')
  await nameIt(page, '团团')
  await tap(page, '下一步')
  await isOn(page, 'petSub/create/pick-species')
  await page.goBack()
  await expect(button(page, '下一步')).toBeDisabled()
  // Nobody would hear which breed is picked from the list now.
  await button(page, /请选择品种/).tap()
  await isOn(page, 'petSub/create/pick-species')
  await page.reload()
  await isOn(page, 'petSub/create/avatar')
  await page.goBack()
  await isOn(page, 'pages/home/home')
})

test('an owner changes a pet, whose weight stays to the gram unless it is typed anew, and deletes one of several', async ({ page, world }) => {
  const { tell } = await startLoggedIn(page, world)
  const list = async () => (await tell<{ list: PetInfo[] }>('/petInfo/list')).list
  const [pet] = await list()
  await tell('/petInfo/update', { ...pet, weight: 30_005 })

  await page.reload()
  await open(page, 'petSub/my/list')
  const card = shown(page).locator('.my-pet').first()
  await card.getByRole('button', { name: '编辑资料' }).tap()
  await shown(page).getByRole('button', { name: '宠物名字' }).tap()
  await shown(page).getByRole('textbox').fill('布丁&#1')
  await tap(page, '确认')
  await button(page, /一句话描述/).tap()
  await shown(page).getByRole('textbox').tap()
  await page.keyboard.type('见冰箱就坐下')
  await page.goBack()
  await answer(page, '继续编辑')
  await tap(page, '确认')
  await expect(button(page, /一句话描述/)).toContainText('见冰箱就坐下')
  await choose(page, '不清楚')
  await choose(page, '有')
  await tap(page, '保存编辑')
  await isOn(page, 'petSub/my/list')
  await expect(card).toContainText('布丁&#1不清楚30.005kg')
  expect((await list())[0]).toMatchObject({ weight: 30_005, isMarried: '1' })

  await card.getByRole('button', { name: '编辑资料' }).tap()
  await shown(page).getByRole('button', { name: '宠物体重' }).tap()
  for (const key of ['删除', '删除', '删除', '删除', '删除', '5', '1']) await tap(page, key)
  await expect(page.getByText('体重超标')).toBeVisible()
  await choose(page, '已绝育')
  await tap(page, '保存编辑')
  await expect(card).toContainText('已绝育35kg')
  expect((await list())[0]).toMatchObject({ weight: 35_000, isMarried: '0' })

  await card.getByRole('button', { name: '删除' }).tap()
  await answer(page, '取消')
  await card.getByRole('button', { name: '删除' }).tap()
  await answer(page, '确定')
  await expect(shown(page).locator('.my-pet')).toHaveCount(1)
  await expect(shown(page).getByRole('button', { name: '删除' })).toHaveCount(0)
})

test('a pet page leads to the cans and to the vaccination form', async ({ page, world }) => {
  const { tell } = await startLoggedIn(page, world, '13966660001')
  await tell('/petInfo/add', { petName: '小麦', avatarUrl: '/world/boluo-avatar.webp', petType: 1, varietyType: '中华田园猫', sex: 2, isSterilization: '0', birthDate: '2024-10-20', homeDate: '2024-12-20', weight: 1100 })
  await page.goto('/#/petSub/my/list')
  await button(page, /小麦/).first().tap()
  await isOn(page, 'petSub/feed/index')
  await button(page, '我的罐头').tap()
  await isOn(page, 'pagesSub/canned/index')
  await page.goBack()
  await shown(page).getByRole('tab', { name: '日记' }).tap()
  await button(page, '疫苗').tap()
  await isOn(page, 'petSub/diary/vaccine')
})
