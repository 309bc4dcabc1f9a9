import type { Locator, Page } from '@playwright/test'
import { post } from '../server/testing'
import type { DynamicInfo } from '../src/api/dynamic'
import { button, currentPage, delayRequests, dialog, expect, expectRoute, expectUploads, loseResponse, middleOf, openRoute, photo, pickFiles, shown, tapInDialog, test, toast, touchInput } from './app'
import { storedText, startLoggedIn } from './session'

const composer = 'pagesSub/release/trend/trend'

/** The button that publishes the post, at the top of the page. */
const publish = (page: Page) => page.locator(`${currentPage} .bar`).getByRole('button', { name: '发布' })

const addPictures = (page: Page, ...files: string[]) => pickFiles(page, files, button(page, '图片'), page.getByText('从相册选择'))

/** Presses on an element for `time` milliseconds. Then drags the element to `target`, if there is one. */
async function pressAndDrag(page: Page, element: Locator, time: number, target?: Locator) {
  const finger = await touchInput(page)
  const [[x, y], end] = [await middleOf(element), target && (await middleOf(target))]
  await finger.down(x, y)
  await page.waitForTimeout(time)
  for (let step = 1; end && step <= 5; step++) {
    await finger.move(x + ((end[0] - x) * step) / 5, y + ((end[1] - y) * step) / 5)
    await page.waitForTimeout(30)
  }
  await finger.up()
}

/** Repeats a slow tap until `effect` is visible. On a busy computer, a tap can become so slow that the browser ignores it. */
async function pressUntilVisible(page: Page, element: Locator, effect: Locator) {
  await expect(async () => {
    if (!(await effect.isVisible())) await pressAndDrag(page, element, 260)
    await expect(effect).toBeVisible({ timeout: 1000 })
  }).toPass()
}

test('a post is published once, with its pictures in the chosen order', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await button(page, '发布').tap()
  await button(page, /发图文/).tap()
  await delayRequests(page, '**/bucket/', 300)
  await addPictures(page, photo, photo, 'tests/files/photo.heic')
  await shown(page).getByRole('textbox').fill('布丁学会了开冰箱')
  await publish(page).tap()
  await expect(page.getByText('图片/视频正在上传中')).toBeVisible()
  const tiles = page.locator('.picture-cell')
  await pressAndDrag(page, tiles.nth(2), 400, tiles.nth(0))
  // Right after dragging a picture, the button "图片" must still work. Pictures and their delete buttons must also react to slow taps.
  await button(page, '图片').tap()
  await page.getByRole('dialog').getByText('取消').tap()
  await pressUntilVisible(page, tiles.nth(1), page.getByText('3 / 3'))
  await page.goBack()
  await pressUntilVisible(page, button(page, '删除').nth(1), page.locator('.picture-grid:not(:has(> :nth-child(4)))'))
  await expectUploads(page, 2)

  const sent: { images: { width: number }[] }[] = []
  await page.route('**/dynamicInfo/add', (route) => {
    sent.push(route.request().postDataJSON() as (typeof sent)[0])
    setTimeout(() => route.continue(), 300)
  })
  await publish(page).evaluate((element: HTMLElement) => {
    element.click()
    element.click()
    setTimeout(() => element.click(), 500)
  })
  await expectRoute(page, 'pages/dynamicInfo/index')
  await expect(shown(page)).toContainText('布丁学会了开冰箱')
  expect(sent.map(({ images }) => images.map(({ width }) => width))).toEqual([[160, 120]])

  await page.goBack()
  await expectRoute(page, 'pages/home/home')
  await expect(shown(page).locator('.feed-card').first(), 'the new post is the first card').toContainText('布丁学会了开冰箱')
  await openRoute(page, 'pages/home/search-detail/index?searchText=学会了开冰箱')
  await expect(shown(page).locator('.feed-card')).toHaveText([/布丁学会了开冰箱/])
  await page.goto('/')
  await expect(page.locator('.feed-card').first()).toContainText('布丁学会了开冰箱')
})

test('a post is published once, even if the first response is lost', async ({ page, backend }) => {
  const { call, userInfo } = await startLoggedIn(page, backend, '13800000005')
  await openRoute(page, composer)
  await addPictures(page, photo)
  await shown(page).getByRole('textbox').fill('电梯里没有信号')
  await expectUploads(page)
  await loseResponse(page, '/dynamicInfo/add')
  await publish(page).tap()
  await expect(toast(page)).toContainText(/失败|网络/)
  await publish(page).tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  const own = await call<DynamicInfo[]>('/dynamicInfo/getByUserId', { userId: userInfo.userId })
  expect(own.filter(({ content }) => content === '电梯里没有信号')).toHaveLength(1)
})

test('an unfinished post is offered as a draft, and is kept after an error', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13800000002')
  // Because of `type=photo`, the page first asks for pictures. The user cancels this, so the page closes.
  await openRoute(page, `${composer}?type=photo`)
  await tapInDialog(page, '取消')
  await expectRoute(page, 'pages/home/home')
  await openRoute(page, composer)
  await addPictures(page, photo)
  await shown(page).getByRole('textbox').fill('还没想好标题')
  await expectUploads(page)
  await page.goBack()
  await expect(dialog(page)).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(shown(page).getByRole('textbox')).toHaveText('还没想好标题')
  await button(page, '返回').tap()
  await tapInDialog(page, '存草稿')
  await expectRoute(page, 'pages/home/home')

  await openRoute(page, composer)
  await tapInDialog(page, '确定')
  await expect(page.locator('.media-open img')).toHaveCount(1)
  // The app is closed while the user is typing, and started again.
  await shown(page).getByRole('textbox').fill('还没想好书名')
  await page.reload()
  await tapInDialog(page, '确定')

  await page.route('**/dynamicInfo/add', (route) => route.fulfill({ status: 502, body: '<html>' }), { times: 1 })
  await publish(page).tap()
  await expect(page.getByText(/失败/)).toBeVisible()
  await shown(page).getByRole('textbox').press('End')
  await page.keyboard.type('了')
  await publish(page).tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  await expect(shown(page)).toContainText('还没想好书名了')
  await page.goBack()
  await openRoute(page, composer)
  await expect(button(page, '视频')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a draft is not offered while a message is shown, unless the user taps the text field', async ({ page, backend }) => {
  // Messages normally disappear after 1500 ms. In this test they stay, so the app offers the draft only when the user taps the text field.
  await page.addInitScript(() => {
    const start = window.setTimeout
    window.setTimeout = ((run: () => void, time?: number) => (time === 1500 ? 0 : start(run, time))) as typeof start
  })
  await startLoggedIn(page, backend, '13955560001')
  await openRoute(page, composer)
  await shown(page).getByRole('textbox').fill('上周的事')
  await page.goBack()
  await tapInDialog(page, '存草稿')
  await expectRoute(page, 'pages/home/home')
  await openRoute(page, 'pagesSub/topic/index')
  await button(page, /睡姿大赏/).tap()
  await pickFiles(page, Array<string>(10).fill(photo), button(page, '发图片'), page.getByText('从相册选择'))
  await expect(page.getByText('最多选择9张图片')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await shown(page).getByRole('textbox').tap()
  await expect(dialog(page)).toContainText('检测到一份草稿')
})

test('a post can be edited only after it is loaded', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  const { data: own } = await post<DynamicInfo[]>(backend, '/dynamicInfo/getByUserId', { userId: '10001', type: '2' })
  const before = own.find(({ topicList, voteInfo, dyRelGroup }) => topicList.length && !voteInfo && !dyRelGroup)
  const topic = before?.topicList[0]?.topicName ?? ''
  await openRoute(page, `pages/dynamicInfo/index?busId=${before?.dynamicId}`)
  await expect(shown(page)).toContainText(topic)
  await page.route('**/dynamicInfo/getByIdInfo', (route) => route.abort())
  await button(page, '分享').first().tap()
  await tapInDialog(page, '编辑')
  await expect(button(page, '点击重试')).toBeVisible()
  await expect(publish(page)).toHaveCount(0)
  await page.unroute('**/dynamicInfo/getByIdInfo')
  await button(page, '点击重试').tap()

  await expect(shown(page).getByRole('textbox')).not.toBeEmpty()
  await shown(page).getByRole('textbox').tap()
  await shown(page).getByRole('textbox').fill('我又想了想，')
  await button(page, '收起键盘').tap()
  await page.goBack()
  await tapInDialog(page, '继续编辑')
  await page.getByRole('button', { name: '投票' }).tap()
  await page.getByRole('dialog').getByText('PK组件').tap()
  for (const [place, text] of ['先洗谁？', '猫', '狗'].entries()) await page.getByRole('dialog').getByRole('textbox').nth(place).fill(text)
  await tapInDialog(page, '完成编辑')
  await page.getByRole('button', { name: '高级选项' }).tap()
  await button(page, '关联群聊').tap()
  await page.getByRole('radio', { name: '橘猫减肥互助群' }).tap()
  await page.goBack()
  await expect(shown(page)).toContainText('关联群聊橘猫减肥互助群')
  await page.goBack()
  await publish(page).tap()

  await expectRoute(page, 'pages/dynamicInfo/index')
  for (const text of ['我又想了想，', '先洗谁？', '橘猫减肥互助群', topic]) await expect(shown(page)).toContainText(text)
})

test('the draft of an article is offered only to its author', async ({ page, backend }) => {
  const title = shown(page).getByPlaceholder('请输入标题')
  const write = async (mobile: string) => {
    await startLoggedIn(page, backend, mobile)
    await openRoute(page, 'pages/release/release-essay/index')
  }
  await write('13800000003')
  await title.fill('第一次带猫坐高铁')
  await button(page, '返回').tap()
  await tapInDialog(page, '保存草稿')
  await expect(page).toHaveURL(/pages\/home\/home/)

  await write('13800000004')
  await expect(title).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await write('13800000003')
  await tapInDialog(page, '使用')
  await expect(title).toHaveValue('第一次带猫坐高铁')
  // The phone closes the app while the user is typing.
  await title.fill('第二次带猫坐高铁')
  await expect.poll(() => storedText(page)).toContain('第二次带猫坐高铁')
  await page.reload()
  await tapInDialog(page, '使用')
  await expect(title).toHaveValue('第二次带猫坐高铁')
  await title.fill('')
  await button(page, '返回').tap()
  await expectRoute(page, 'pages/home/home')
  await openRoute(page, 'pages/release/release-essay/index')
  await expect(title).toHaveValue('')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('the draft on the phone and the draft on the server do not overwrite each other', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13922220071')
  const text = () => shown(page).getByRole('textbox').first()
  const begin = () => openRoute(page, 'pages/theme/create-dt')
  await begin()
  await text().fill('没写完的')
  await expect.poll(() => storedText(page)).toContain('没写完的')
  await page.reload()
  await tapInDialog(page, '取消')
  await text().fill('存好的')
  await button(page, '存草稿').tap()
  await expect(toast(page)).toHaveText('发布草稿成功')
  await expectRoute(page, 'pages/home/home')

  await begin()
  await tapInDialog(page, '确定')
  await expect(text()).toHaveValue('没写完的')
  await button(page, '存草稿').tap()
  await expectRoute(page, 'pages/home/home')
  await begin()
  await tapInDialog(page, '取消')
  await tapInDialog(page, '确定')
  await expect(text()).toHaveValue('存好的')
})
