import type { Page } from '@playwright/test'
import { idOf } from '../server/seed/ids'
import { logIn } from '../server/testing'
import { expect, shown, test } from './app'
import { changeFormats } from './changeFormats'
import { startLoggedIn } from './session'

// A very tall window, in which whole lists are visible.
test.use({ viewport: { width: 375, height: 12_000 }, deviceScaleFactor: 1 })

/** Pages with much data, each with a text that is visible once the page is loaded. */
const pages = {
  'pages/news/news': '有家流浪动物救助',
  [`chatSub/room/multi?id=${idOf('userGroup', '早上七点公园见')}`]: '早上七点公园见',
  'chatSub/room/single?id=10003': '加入群聊',
  [`pages/circle/detail?id=${idOf('circle', '橘猫后援会')}`]: '没有更多了',
  [`pagesSub/topic/detail/index?id=${idOf('topic', '兔兔生活')}`]: '没有更多了',
  [`pagesSub/mall/goodsdetail/goodsdetail?goodId=${idOf('goods', '三文鱼无谷全价猫粮 1.8kg')}`]: '没有更多了',
  'pagesSub/mall/order/list': '没有更多了',
  'couponSub/my/list': '没有更多了',
  'pagesSub/notice/comment': '没有更多了',
  'pagesSub/mall/after/list': '没有更多了',
  'pagesSub/exchange/logList': '没有更多了',
  'pagesSub/canned/index': '签到',
}

test('the app shows the same data if a server formats it differently', async ({ page, browser, backend }) => {
  test.slow()
  await startLoggedIn(page, backend)
  const other = await (await browser.newContext()).newPage()
  await changeFormats(other)
  await startLoggedIn(other, backend)

  /** Returns the text of the page without the number of the current picture ("1/3"), which changes at different times in each window. */
  const textOf = async (each: Page) => (await shown(each).innerText()).replace(/\d+\/\d+/, '')
  for (const [address, end] of Object.entries(pages)) {
    for (const each of [page, other]) await each.goto(`${backend.address}/#/${address}`)
    await expect(shown(page)).toContainText(end, { timeout: 30_000 })
    await expect(async () => expect(await textOf(other), address).toBe(await textOf(page))).toPass({ timeout: 15_000 })
  }

  await other.goto(`${backend.address}/#/chatSub/room/single?id=10002`)
  await expect(shown(other)).toContainText('周末去公园吗？')
  const { call } = await logIn(backend, '13800000002')
  await call('im/im/message/send', { id: 'now', to: '10001', cmd: 11, chatType: 2, msgType: 0, content: '到哪儿了？', extras: {} })
  await expect(shown(other), 'a new message appears in the open chat').toContainText('到哪儿了？')
  // The app still reports the message as read. This request may be in progress when the test ends, so its errors are ignored.
  await other.unrouteAll({ behavior: 'ignoreErrors' })
  await other.context().close()
})
