import type { Browser, Page } from '@playwright/test'
import type { ImSession } from '../src/api/session.ts'
import { logIn, post, type Backend } from '../server/testing.ts'
import { median, phone, rounds, slowFrame, watchFrames } from './benchTools.ts'
import { startLoggedIn } from './session.ts'

export type BackendAccess = Pick<Backend, 'address' | 'smsCode'>

const [reader, writer] = ['13800000001', '13800000002']
const words = '周末去公园吗闪电这周没怎么跑快把沙发拆了布丁也带上让它看看什么叫运动'
const count = 2000

let written = 0
async function write(backend: BackendAccess, to: string, token: string): Promise<string> {
  const content = `${++written} ${words.slice(0, (written * 7) % words.length)}`
  await post(backend, 'im/im/message/send', { id: `bench-${written}`, to, cmd: 11, chatType: 2, msgType: 0, content, extras: {}, readBody: {} }, token)
  return content
}

/** Opens the list of chats, after the app has loaded the code of the other pages. */
async function openChats(browser: Browser, backend: BackendAccess) {
  const { page } = await phone(browser)
  await page.route('**/advertInfo/getStartImg', (route) => route.abort())
  await startLoggedIn(page, backend, reader)
  await page.waitForTimeout(6000)
  await page.goto(`${backend.address}/#/pages/news/news`)
  await page.locator('.chat-item').first().waitFor()
  return page
}

/** Measures a chat with 2000 messages: opening it, scrolling back to its beginning, and receiving new messages. */
export async function useLongChat(browser: Browser, backend: BackendAccess) {
  const [{ userInfo }, { token }] = [await logIn(backend, reader), await logIn(backend, writer)]
  while (written < count) await write(backend, userInfo.userId, token)
  const last = await write(backend, userInfo.userId, token)

  const page = await openChats(browser, backend)
  const chat = page.locator('.chat-item', { hasText: last.slice(0, 4) })
  await chat.waitFor()
  await page.waitForTimeout(2000)
  // The chat is opened once before the measurement, because users usually open a chat whose messages are already on the phone.
  await chat.click()
  const openings: number[] = []
  for (let time = 0; time < rounds; time++) {
    await page.locator('.message-scroll .msg', { hasText: last }).waitFor()
    await page.goBack()
    await page.waitForTimeout(1000)
    openings.push(await openChat(page, last))
  }
  await page.waitForTimeout(1500)

  const seen = await watchFrames(page)
  const jumps = await scrollBack(page)
  const read = { slowFrame: slowFrame((await seen()).frames), jumps }

  await page.locator('.message-scroll').evaluate((box) => (box.scrollTop = box.scrollHeight))
  await page.waitForTimeout(1000)
  const longest: number[] = []
  for (let news = 0; news < 20; news++) {
    const heard = await watchFrames(page)
    await write(backend, userInfo.userId, token)
    await page.waitForTimeout(100)
    longest.push(Math.max(...(await heard()).frames.slice(1)))
  }
  await page.context().close()
  return { opening: median(openings), ...read, arrival: median(longest) }
}

/** Returns the milliseconds from a tap on a chat until its last message is visible. */
function openChat(page: Page, last: string): Promise<number> {
  return page.evaluate(
    (text) =>
      new Promise<number>((resolve) => {
        const start = performance.now()
        const isShown = (message: Element) => message.textContent.includes(text) && message.getBoundingClientRect().bottom < innerHeight
        const look = () => ([...document.querySelectorAll('.message-scroll .msg')].some(isShown) ? setTimeout(() => resolve(performance.now() - start)) : requestAnimationFrame(look))
        ;[...document.querySelectorAll<HTMLElement>('.chat-item')].find((chat) => chat.textContent.includes(text.slice(0, 4)))?.click()
        look()
      }),
    last,
  )
}

/**
 * Scrolls back to the beginning of the chat, two pixels per millisecond. Returns the number of frames in which all visible messages moved
 * in the wrong direction or too far.
 */
function scrollBack(page: Page): Promise<number> {
  return page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const box = document.querySelector('.message-scroll')
        let [jumps, due, last, before] = [0, 0, new Map<string, number>(), Infinity]
        const step = (now: number) => {
          const rows = [...document.querySelectorAll('.message-scroll .msg-row')].map((row) => [row.id, row.getBoundingClientRect().top] as const)
          const moved = rows.flatMap(([id, top]) => (last.has(id) && top > 0 && top < innerHeight ? top - (last.get(id) ?? 0) : []))
          // It is no fault if only some messages jump, because the time that is shown above a message can disappear.
          if (moved.length && moved.every((way) => way < -2 || way > due + 2)) jumps++
          if (document.querySelector('.message-end') && box?.scrollTop === 0) return resolve(jumps)
          last = new Map(rows)
          due = Math.max(now - before, 0) * 2
          before = now
          box?.scrollBy(0, -due)
          requestAnimationFrame(step)
        }
        requestAnimationFrame(step)
      }),
  )
}

export async function scrollChats(browser: Browser, backend: BackendAccess): Promise<number> {
  const { token } = await logIn(backend, reader)
  const { data: known } = await post<ImSession[]>(backend, 'im/imSession/myList', { startTime: '', pageSize: 10 }, token)
  const now = Date.now()
  const chats = Array.from({ length: 500 }, (_, place) => {
    const session = known[place % known.length]
    return { ...session, id: `s${place}`, toBizId: `chat${place}`, isTop: '0', lastMsgDate: now - place * 60_000 }
  })
  const { page } = await phone(browser)
  await page.route('**/advertInfo/getStartImg', (route) => route.abort())
  await page.route('**/imSession/myList', (route) => {
    const { startTime, pageSize } = route.request().postDataJSON() as { startTime: number | ''; pageSize: number }
    return route.fulfill({ json: { retCode: '000000', data: chats.filter(({ lastMsgDate }) => !startTime || lastMsgDate < startTime).slice(0, pageSize) } })
  })
  await startLoggedIn(page, backend, reader)
  await page.waitForTimeout(6000)
  await page.goto(`${backend.address}/#/pages/news/news`)
  await page.locator('.chat-item').first().waitFor()
  await page.waitForTimeout(1000)
  const seen = await watchFrames(page)
  await page.mouse.move(180, 500)
  const start = Date.now()
  for (let sent = 0; sent < 40_000; ) {
    const due = (Date.now() - start) * 2
    await page.mouse.wheel(0, due - sent)
    sent = due
    await new Promise((resolve) => setTimeout(resolve, 8))
  }
  const { frames } = await seen()
  await page.context().close()
  return slowFrame(frames)
}
