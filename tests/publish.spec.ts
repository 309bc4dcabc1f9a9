import type { Page } from '@playwright/test'
import { post } from '../server/testing'
import type { DynamicInfo } from '../src/api/dynamic'
import { expect, test, top } from './app'
import { startLoggedIn } from './session'

const composer = 'pagesSub/release/trend/trend'

const open = (page: Page, address: string) => page.evaluate((to) => (location.hash = `#/${to}`), address)
const button = (page: Page, name: string) => page.locator(top).getByRole('button', { name, exact: true })
const answer = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name }).click()

async function pick(page: Page, ...names: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await button(page, '图片').click()
  await page.getByText('从相册选择').click()
  await (await chooser).setFiles(names.map((name) => `tests/stages/files/${name}`))
}

/** Lifts a tile with a long press and carries it to another's place. */
async function carry(page: Page, from: number, to: number) {
  const tiles = page.locator('.picture-cell')
  const [start, end] = [await tiles.nth(from).boundingBox(), await tiles.nth(to).boundingBox()]
  if (!start || !end) throw new Error('There is no such tile')
  await page.mouse.move(start.x + 50, start.y + 50)
  await page.mouse.down()
  await expect(page.locator('.is-lifted')).toBeVisible()
  await page.mouse.move(end.x + 50, end.y + 50, { steps: 5 })
  await page.waitForTimeout(50)
  await page.mouse.up()
}

test('a post is published once, with its pictures in order, and is found', async ({ page, world }) => {
  await startLoggedIn(page, world)
  await open(page, composer)
  await page.route('**/bucket/', (route) => setTimeout(() => route.continue(), 300))
  await pick(page, 'sideways.jpg', 'sideways.jpg', 'photo.heic')
  await page.locator(top).getByRole('textbox').fill('布丁学会了开冰箱')
  await button(page, '发布').click()
  await expect(page.getByText('图片/视频正在上传中')).toBeVisible()
  await carry(page, 2, 0)
  await button(page, '删除').nth(1).click()
  await expect(page.locator('.media-ring')).toHaveCount(0)

  const sent: { images: { width: number }[] }[] = []
  await page.route('**/dynamicInfo/add', (route) => {
    sent.push(route.request().postDataJSON() as (typeof sent)[0])
    setTimeout(() => route.continue(), 300)
  })
  await button(page, '发布').evaluate((element: HTMLElement) => {
    element.click()
    element.click()
    setTimeout(() => element.click(), 500)
  })
  await expect(page.locator(top)).toHaveAttribute('data-route', 'pages/dynamicInfo/index')
  await expect(page.locator(top)).toContainText('布丁学会了开冰箱')
  expect(sent.map(({ images }) => images.map(({ width }) => width))).toEqual([[160, 120]])

  await open(page, 'pages/home/search-detail/index?searchText=学会了开冰箱')
  await expect(page.locator(top).locator('.feed-card')).toHaveText([/布丁学会了开冰箱/])
  await page.goto('/')
  await expect(page.locator('.feed-card').first()).toContainText('布丁学会了开冰箱')
})

test('what was begun is offered again, and survives a server that fails', async ({ page, world }) => {
  await startLoggedIn(page, world, '13800000002')
  await open(page, composer)
  await pick(page, 'sideways.jpg')
  await page.locator(top).getByRole('textbox').fill('还没想好标题')
  await expect(page.locator('.media-ring')).toHaveCount(0)
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.locator(top).getByRole('textbox')).toHaveText('还没想好标题')
  await button(page, '返回').click()
  await answer(page, '存草稿')
  await expect(page.locator(top)).toHaveAttribute('data-route', 'pages/home/home')

  await open(page, composer)
  await answer(page, '确定')
  await expect(page.locator('.media-open img')).toHaveCount(1)
  // The app is killed and started anew.
  await page.reload()
  await answer(page, '确定')

  await page.route('**/dynamicInfo/add', (route) => route.fulfill({ status: 502, body: '<html>' }), { times: 1 })
  await button(page, '发布').click()
  await expect(page.getByText('发布失败')).toBeVisible()
  await page.locator(top).getByRole('textbox').press('End')
  await page.keyboard.type('了')
  await button(page, '发布').click()
  await expect(page.locator(top)).toContainText('还没想好标题了')
  await page.goBack()
  await open(page, composer)
  await expect(button(page, '视频')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('an author changes a post, which is never saved before all of it is there', async ({ page, world }) => {
  await startLoggedIn(page, world)
  const { data: own } = await post<DynamicInfo[]>(world, '/dynamicInfo/getByUserId', { userId: '10001', type: '2' })
  const before = own.find(({ topicList, voteInfo, dyRelGroup }) => topicList.length && !voteInfo && !dyRelGroup)
  const topic = before?.topicList[0]?.topicName ?? ''
  await open(page, `pages/dynamicInfo/index?busId=${before?.dynamicId}`)
  await expect(page.locator(top)).toContainText(topic)
  await page.route('**/dynamicInfo/getByIdInfo', (route) => route.abort(), { times: 1 })
  await open(page, `pagesSub/release/edit-trend/edit-trend?id=${before?.dynamicId}`)
  await expect(button(page, '点击重试')).toBeVisible()
  await expect(button(page, '发布')).toHaveCount(0)
  await button(page, '点击重试').click()

  await expect(page.locator(top).getByRole('textbox')).not.toBeEmpty()
  await page.locator(top).getByRole('textbox').fill('我又想了想，')
  await button(page, '收起键盘').click()
  await page.getByRole('button', { name: '投票' }).click()
  await page.getByRole('dialog').getByText('PK组件').click()
  for (const [place, text] of ['先洗谁？', '猫', '狗'].entries()) await page.getByRole('dialog').getByRole('textbox').nth(place).fill(text)
  await answer(page, '完成编辑')
  await page.getByRole('button', { name: '高级选项' }).click()
  await button(page, '关联群聊').click()
  await page.getByRole('radio', { name: '橘猫减肥互助群' }).click()
  await page.goBack()
  await expect(page.locator(top)).toContainText('关联群聊橘猫减肥互助群')
  await page.goBack()
  await button(page, '发布').click()

  await expect(page.locator(top)).toHaveAttribute('data-route', 'pages/dynamicInfo/index')
  for (const text of ['我又想了想，', '先洗谁？', '橘猫减肥互助群', topic]) await expect(page.locator(top)).toContainText(text)
})
