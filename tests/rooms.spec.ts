import type { Browser, Page } from '@playwright/test'
import { logIn } from '../server/testing'
import type { UserGroup } from '../src/api/group'
import { type Backend, button, currentPage, expect, fakeMedia, middleOf, pickFiles, recordVoice, shown, test, toast, touchInput, waitForScroll, waitUntilStable } from './app'
import { startLoggedIn } from './session'

test.use(fakeMedia)

const [linxia, achen] = ['10001', '10002']
const mobiles: Record<string, string> = { [linxia]: '13800000001', [achen]: '13800000002' }
const group = '早上七点公园见'

/** Logs a user in and opens a chat. */
async function openRoom(page: Page, backend: Backend, who: string, address: string): Promise<Page> {
  await startLoggedIn(page, backend, mobiles[who])
  await page.goto(`${backend.address}/#/chatSub/room/${address}`)
  await expect(page.locator(`${currentPage} .msg`).first()).toBeVisible()
  return page
}

async function otherPhone(browser: Browser, backend: Backend, who: string, address: string): Promise<Page> {
  const context = await browser.newContext({ serviceWorkers: 'block', permissions: ['notifications'], hasTouch: true, viewport: { width: 375, height: 812 } })
  return openRoom(await context.newPage(), backend, who, address)
}

const last = (page: Page) => page.locator(`${currentPage} .msg`).last()
const log = (page: Page) => shown(page).getByRole('log')
const field = (page: Page) => page.locator(`${currentPage} textarea`)

async function sendText(page: Page, text: string) {
  await field(page).fill(text)
  // When the text field gets the focus, an open panel closes and the button "发送" moves. So the test waits until the panel is closed.
  await expect(shown(page).locator('.composer-panel > *')).toHaveCount(0)
  await page.getByRole('button', { name: '发送', exact: true }).tap()
}

async function longPress(page: Page, text: string) {
  const finger = await touchInput(page)
  await finger.down(...(await middleOf(last(page).getByText(text))))
  await expect(page.getByRole('dialog')).toBeVisible()
  await finger.up()
}

test('messages appear on both phones, are marked as read, and can be recalled', async ({ page, browser, backend }) => {
  await openRoom(page, backend, linxia, `single?id=${achen}`)
  await sendText(page, '明天八点[龇牙]')
  await expect(field(page)).toHaveValue('')
  await expect(last(page)).toContainText('未读')

  const other = await otherPhone(browser, backend, achen, `single?id=${linxia}`)
  await expect(last(other)).toContainText('明天八点')
  await expect(last(other).getByAltText('龇牙')).toBeVisible()
  await expect(last(page).getByLabel('已读')).toBeVisible()
  await other.getByRole('button', { name: '聊天设置' }).tap()
  await sendText(page, '八点半呢')
  await expect(other.getByText('八点半呢'), 'a chat below another page is updated, too').toHaveCount(1)
  await expect(last(page)).toContainText('未读')
  await other.goBack()
  await expect(last(page).getByLabel('已读')).toBeVisible()

  await sendText(other, '太早了')
  await expect(last(page)).toContainText('太早了')
  await longPress(other, '太早了')
  await other.getByRole('button', { name: '撤回' }).tap()
  await expect(last(other)).toHaveText(/你撤回了一条消息/)
  await expect(last(page)).toHaveText(/阿晨不加班撤回了一条消息/)
  await expect(page.getByText('太早了')).toHaveCount(0)
  await other.context().close()
})

test('a double tap sends a message once, including a word that is still being typed with an input method', async ({ page, backend }) => {
  await openRoom(page, backend, linxia, `single?id=${achen}`)
  await field(page).focus()
  await (await page.context().newCDPSession(page)).send('Input.imeSetComposition', { text: '一次就好', selectionStart: 4, selectionEnd: 4 })
  const { x = 0, y = 0 } = (await page.getByRole('button', { name: '发送', exact: true }).boundingBox()) ?? {}
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x + 10, y + 10)
  await expect(page.getByText('一次就好')).toHaveCount(1)
  await expect(page.getByRole('button', { name: '更多' })).toHaveAttribute('aria-expanded', 'false')
})

test('a chat can be opened a second time from the page of the other user', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/chatSub/room/single?id=10039')
  for (const text of ['在吗', '刚才忘了说']) {
    await sendText(page, text)
    await expect(last(page)).toContainText(text)
    await page.goto('/#/pages/my/my-info?id=10039')
    await shown(page).getByRole('button', { name: '私信' }).tap()
    await expect(last(page)).toContainText(text)
  }
})

/** Sends 20 messages from 阿晨 to 林夏, more than fit on the screen. Returns a function that sends more. */
async function receiveMany(backend: Backend) {
  const { call } = await logIn(backend, mobiles[achen] ?? '')
  const receive = (content: string) => call('im/im/message/send', { id: crypto.randomUUID(), to: linxia, cmd: 11, chatType: 2, msgType: 0, content, extras: {}, readBody: {} })
  for (let line = 0; line < 20; line++) await receive(`第${line}句`)
  return receive
}

test('a chat is visible even if its older messages load before the first frame', async ({ page, backend }) => {
  await receiveMany(backend)
  await page.addInitScript(() => {
    const draw = window.requestAnimationFrame.bind(window)
    window.requestAnimationFrame = (step) => window.setTimeout(draw, 150, step)
  })
  await startLoggedIn(page, backend)
  await page.locator('.tabbar').getByRole('button', { name: /^消息/ }).tap()
  await page.getByRole('button', { name: '第19句' }).tap()
  await waitUntilStable(log(page))
  await expect(last(page)).toContainText('第19句')
})

test('a chat opens at its latest message, and does not move while the user reads older ones', async ({ page, backend }) => {
  const receive = await receiveMany(backend)
  await startLoggedIn(page, backend)
  await page.locator('.tabbar').getByRole('button', { name: /^消息/ }).tap()
  await page.evaluate(() => {
    const seen: string[] = []
    const sight = new IntersectionObserver((entries) => entries.forEach(({ isIntersecting, target }) => isIntersecting && seen.push(target.textContent.trim())))
    new MutationObserver(() => document.querySelectorAll('.bubble').forEach((each) => sight.observe(each))).observe(document.body, { childList: true, subtree: true })
    Object.assign(window, { seen })
  })
  await page.getByRole('button', { name: '第19句' }).tap()
  await expect(last(page)).toBeInViewport()
  const seen = () => page.evaluate(() => (window as unknown as { seen: string[] }).seen)
  await expect.poll(seen).toContain('第19句')
  await waitUntilStable(log(page))
  expect(await seen()).not.toContain('第5句')

  const finger = await touchInput(page)
  const place = async () => (await shown(page).getByText('第18句').boundingBox())?.y ?? 0
  /** Drags the list down and then pauses. Without the pause, the list would scroll on after the finger is lifted. */
  async function scrollBack() {
    const before = await place()
    await finger.down(180, 300)
    for (const y of [310, 320, 330, 340]) await finger.move(180, y)
    await page.waitForTimeout(200)
    await expect.poll(place).toBeGreaterThan(before + 10)
  }
  await scrollBack()
  await waitForScroll(log(page), finger.up)
  await receive('往下看')
  await expect(shown(page).getByText('往下看')).toBeInViewport({ ratio: 1 })
  await waitUntilStable(log(page))
  await scrollBack()
  const held = await place()
  const heightOf = () => log(page).evaluate((box) => box.scrollHeight)
  const height = await heightOf()
  await receive('先别动')
  await expect.poll(heightOf).toBeGreaterThan(height)
  await waitUntilStable(log(page))
  expect(await place()).toBe(held)
})

test.describe(() => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X)' })
  test('a long chat shows its latest message on an iPhone', async ({ page, backend }) => {
    await startLoggedIn(page, backend)
    await page.locator('.tabbar').getByRole('button', { name: /^消息/ }).tap()
    await page.getByRole('button', { name: '橘猫减肥互助群' }).tap()
    await waitUntilStable(log(page))
    await expect(last(page)).toBeInViewport()

    await receiveMany(backend)
    await page.goto(`/#/chatSub/room/single?id=${achen}`)
    await expect(last(page)).toContainText('第19句')
    await page.goto(`/#/pages/my/my-info?id=${achen}`)
    await shown(page).getByRole('button', { name: '私信' }).tap()
    await expect(last(page)).toContainText('第19句')
    await expect(last(page)).toBeInViewport()
  })
})

test('messages that are written offline are sent later, and unsent text is kept after a restart', async ({ page, context, backend }) => {
  await openRoom(page, backend, linxia, `single?id=${achen}`)
  await context.setOffline(true)
  await shown(page).getByRole('button', { name: '更多' }).tap()
  await pickFiles(page, 'public/icon-192.png', button(page, '图片'), page.getByRole('button', { name: '从相册选择' }))
  await expect(last(page).getByLabel('发送中')).toBeVisible()
  await sendText(page, '地铁里没有信号')
  await expect(last(page)).toContainText('地铁里没有信号')
  await expect(last(page).getByLabel('发送中')).toBeVisible()
  await field(page).fill('还有一句')
  await context.setOffline(false)
  await expect(shown(page).getByLabel('发送中')).toHaveCount(0, { timeout: 30_000 })
  await expect(shown(page).getByLabel('发送失败')).toHaveCount(0)
  await page.getByLabel('返回').last().tap()
  await page.reload()
  await page.goto(`${backend.address}/#/chatSub/room/single?id=${achen}`)
  await expect(page.getByText('地铁里没有信号')).toBeVisible()
  await expect(field(page)).toHaveValue('还有一句')
})

test('a voice message can be recorded, and played on the other phone', async ({ page, browser, backend }) => {
  await page.context().grantPermissions(['microphone', 'notifications'])
  await openRoom(page, backend, linxia, `single?id=${achen}`)
  await recordVoice(page)
  await expect(last(page)).toContainText(/[2-9]″/)
  await expect(last(page)).toContainText('未读')
  for (let touch = 0; touch < 2; touch++) await page.getByRole('button', { name: '按住说话' }).tap()
  await expect(toast(page)).toHaveText('操作频繁稍等下')

  const other = await otherPhone(browser, backend, achen, `single?id=${linxia}`)
  await last(other).getByRole('button', { name: /语音/ }).tap()
  await expect(last(other).getByRole('button', { name: /停止语音 [1-9]/ })).toBeVisible()
  await expect(last(other).getByRole('button', { name: /播放语音 [1-9]/ })).toBeVisible()
  await other.context().close()
})

test('a mentioned user can jump to the message, even if many messages have followed', async ({ page, browser, backend }) => {
  const { call } = await logIn(backend, mobiles[linxia] ?? '')
  const groups = await call<UserGroup[]>('im/userGroup/myList', { pageNo: 1, pageSize: 20 })
  const id = groups.find(({ name }) => name === group)?.id ?? ''
  const other = await otherPhone(browser, backend, achen, `multi?id=${id}`)
  await shown(other).getByLabel('返回').tap()
  await other.locator('.tabbar').getByRole('button', { name: /^消息/ }).tap()

  await openRoom(page, backend, linxia, `multi?id=${id}`)
  // Chinese input methods insert several characters at once. An "@" at the end of these characters must open the list of members, too.
  await field(page).focus()
  await page.keyboard.insertText('明天称重@')
  await expect(page.getByRole('dialog').getByPlaceholder('搜索'), 'the next characters go into the search field').toBeFocused()
  await page.keyboard.insertText('阿晨')
  await page.getByRole('dialog').getByRole('button', { name: '阿晨不加班' }).tap()
  await expect(field(page)).toHaveValue('明天称重@阿晨不加班 ')
  await page.getByRole('button', { name: '发送', exact: true }).tap()
  await expect(last(page)).toContainText(/\d人未读/)
  const write = (messageId: string, content: string, extras = {}) =>
    call('im/im/message/send', { id: messageId, cmd: 11, chatType: 1, groupId: id, msgType: 0, content, extras, readBody: {} })
  const sendMany = async (lines: number) => {
    for (let line = 0; line < lines; line++) await write(`${lines}-${line}`, `第${line}句${'，带上水和玩具'.repeat((line * 7) % 13)}`)
  }
  await sendMany(70)

  await other.getByRole('button', { name: group }).tap()
  await expect(last(other)).toContainText('第69句')
  const tip = other.getByRole('button', { name: '[有人@你]' })
  await tip.tap()
  await waitUntilStable(log(other))
  await expect(other.getByText('明天称重@阿晨不加班')).toBeInViewport()
  await expect(tip).toHaveCount(0)

  await other.goto('about:blank')
  await write('missed', '别忘了梳子', { at: achen })
  await sendMany(10)
  await other.goBack()
  await tip.tap()
  await expect(other.getByText('别忘了梳子'), 'a mention that was sent while the phone was off').toBeInViewport()
  await other.context().close()
})
