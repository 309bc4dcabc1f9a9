import type { BrowserContext, Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { logIn } from '../server/testing'
import { button, currentPage, expect, expectRoute, shown, skipSplash, test as base } from './app'
import { startLoggedIn } from './session'

const [linxia, laozhou, suyi] = ['13800000001', '13800000004', '13800000005']

const test = base.extend<{ openRoom: (mobile: string, peer: string) => Promise<Page> }>({
  /** Simulates another phone: logs in the user with the phone number `mobile`, and opens the chat with the user whose number is `peer`. */
  openRoom: async ({ browser, backend }, use) => {
    const phones: BrowserContext[] = []
    await use(async (mobile, peer) => {
      const phone = await browser.newContext({ permissions: ['notifications', 'microphone', 'camera'] })
      phones.push(phone)
      await phone.clock.install()
      await skipSplash(phone)
      await phone.addInitScript(recordConnections)
      const page = await phone.newPage()
      await startLoggedIn(page, backend, mobile)
      const { userInfo } = await logIn(backend, peer)
      await page.goto(`/#/chatSub/room/single?id=${userInfo.userId}`)
      await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText(userInfo.userName)
      return page
    })
    await Promise.all(phones.map((phone) => phone.close()))
  },
})

/** Chromium simulates a microphone and a slow camera, and allows calls between two pages on one machine. */
test.use({ launchOptions: { executablePath: findChromium(), args: ['--use-fake-device-for-media-stream=fps=5', '--allow-loopback-in-peer-connection'] }, deviceScaleFactor: 1 })
test.slow()

declare global {
  var connections: RTCPeerConnection[]
  var players: HTMLAudioElement[]
}
function recordConnections() {
  globalThis.connections = []
  globalThis.players = []
  globalThis.Audio = class extends Audio {
    constructor() {
      super()
      players.push(this)
    }
  }
  globalThis.RTCPeerConnection = class extends RTCPeerConnection {
    constructor(wishes?: RTCConfiguration) {
      super(wishes)
      connections.push(this)
    }
  }
}

async function call(page: Page, kind: '语音通话' | '视频通话') {
  const room = page.locator(`${currentPage}[data-route="chatSub/room/single"]`)
  await expect(room).toBeVisible()
  const more = room.getByRole('button', { name: '更多' })
  if ((await more.getAttribute('aria-expanded')) !== 'true') await more.tap()
  await room.getByRole('button', { name: kind }).tap()
}

interface Received {
  type: string
  kind: 'audio' | 'video'
  totalAudioEnergy?: number
  framesDecoded?: number
}
/** Returns the amount of sound or the number of video frames that the phone has received. Returns 0 if the received sound isn't played. */
const received = (page: Page, kind: Received['kind']) =>
  page.evaluate(async (wanted) => {
    if (wanted === 'audio' && !players.some(({ srcObject, currentTime }) => srcObject && currentTime)) return 0
    const reports = await Promise.all(connections.map(async (link) => [...((await link.getStats()) as Map<string, Received>).values()]))
    const streams = reports.flat().filter((report) => report.type === 'inbound-rtp' && report.kind === wanted)
    return streams.reduce((sum, { totalAudioEnergy, framesDecoded }) => sum + (totalAudioEnergy ?? framesDecoded ?? 0), 0)
  }, kind)

test('two users can make a video call, or a voice call if one has no camera', async ({ openRoom }) => {
  const phones = await Promise.all([openRoom(linxia, laozhou), openRoom(laozhou, linxia)])
  const [caller, callee] = phones
  const expectMedia = (page: Page, kind: 'audio' | 'video') => expect.poll(() => received(page, kind)).toBeGreaterThan(0)

  const otherWindow = await callee.context().newPage()
  await otherWindow.goto('/#/pagesSub/setting/setting')
  await button(otherWindow, '退出登录').tap()
  const question = otherWindow.getByRole('dialog')
  await expect(question).toBeVisible()
  await call(caller, '视频通话')
  for (const page of [callee, otherWindow]) await expect(shown(page)).toContainText('邀请你进行视频通话...')
  await expect(question, 'no dialog covers the call').toBeHidden()
  await button(callee, '接听').tap()
  await expect(question, 'the other window stops ringing').toBeVisible()
  await otherWindow.close()
  for (const page of phones) await Promise.all([expectMedia(page, 'audio'), expectMedia(page, 'video')])
  await expect(caller.getByRole('timer')).toHaveText(/00:(?!00)/)

  const smallWindow = caller.getByRole('button', { name: '交换画面' })
  const ownFace = caller.locator('.call-view.is-mirrored')
  await smallWindow.tap()
  await expect(ownFace).toBeVisible()
  await smallWindow.hover()
  await caller.mouse.down()
  await caller.mouse.move(-300, 2000, { steps: 5 })
  await caller.mouse.up()
  expect(await smallWindow.boundingBox(), 'the small picture stays on the screen').toMatchObject({ x: 0, y: 662 })
  await expect(ownFace, 'dragging the small picture does not swap the two pictures').toBeVisible()

  await button(callee, '挂断').tap()
  for (const page of phones) await expect(page.locator('.msg-call').last()).toHaveText(/^视频通话 *00:\d\d$/)

  await call(caller, '视频通话')
  await button(callee, '接听').tap()
  await button(callee, '语音通话').tap()
  for (const page of phones) await expect(page.locator('video')).toHaveCount(0)
  await expectMedia(caller, 'audio')
  await button(caller, '挂断').tap()
  await expect(caller.locator('.msg-call').last()).toHaveText(/^语音通话/)

  await callee.context().clearPermissions()
  await callee.context().grantPermissions(['notifications', 'microphone'])
  await call(caller, '视频通话')
  await button(callee, '接听').tap()
  await expect(caller.getByRole('timer')).toBeVisible()
  for (const page of phones) await expect(page.locator('video')).toHaveCount(0)
  await expectMedia(callee, 'audio')
  await button(caller, '挂断').tap()
  await expect(caller.locator('.msg-call').last()).toHaveText(/^语音通话/)
})

test('the chat shows how each call has ended', async ({ openRoom }) => {
  const [caller, callee] = await Promise.all([openRoom(linxia, laozhou), openRoom(laozhou, suyi)])
  const records = caller.locator('.msg-call')
  await expect(records.last(), 'a missed call from the demo data').toBeVisible()
  const offer = shown(callee).getByText('邀请你进行语音通话...')
  const callAndWait = async () => {
    await call(caller, '语音通话')
    await expect(offer).toBeVisible()
  }

  await call(callee, '语音通话')
  await expect(shown(callee)).toContainText('正在等待对方接受邀请......')
  const before = await records.count()
  await call(caller, '语音通话')
  await expect(records).toHaveCount(before + 1)
  await expectRoute(caller, 'chatSub/room/single')
  await button(callee, '取消').tap()

  await callAndWait()
  await button(callee, '挂断').tap()
  await callAndWait()
  await button(caller, '取消').tap()
  await expect(offer).toBeHidden()
  await callAndWait()
  await caller.clock.fastForward(30_000)
  await expect(offer).toBeHidden()
  await callAndWait()
  await button(callee, '接听').tap()
  await expect(caller.getByRole('timer')).toBeVisible()
  await callee.close()

  await expect(caller.getByRole('timer')).toBeHidden()
  const newRecords = async () => (await records.allTextContents()).slice(before).map((text) => text.replace(/ *00:\d\d/, ''))
  await expect.poll(newRecords).toEqual(['占线', '已拒绝', '取消通话', '接听超时', '语音通话'])
})

test('a call ends for both users when the caller reloads or closes the app', async ({ openRoom }) => {
  const phones = await Promise.all([openRoom(linxia, laozhou), openRoom(laozhou, linxia)])
  const [caller, callee] = phones
  const records = callee.locator('.msg-call')
  await expect(records.last(), 'a missed call from the demo data').toBeVisible()
  await call(caller, '语音通话')
  await expect(shown(callee)).toContainText('邀请你进行语音通话...')
  const before = await records.count()
  await caller.reload()
  await expectRoute(callee, 'chatSub/room/single')
  await expect(records).toHaveCount(before + 1)
  for (const page of phones) await expect(page.locator('.msg-call').last()).toHaveText('取消通话')

  await call(caller, '语音通话')
  await button(callee, '接听').tap()
  await expect(caller.getByRole('timer')).toHaveText(/00:(?!00)/)
  await caller.close({ runBeforeUnload: true })
  await expect(records).toHaveCount(before + 2)
  await expect(records.last()).toHaveText(/^语音通话 *00:(?!00)/)
  await expectRoute(callee, 'chatSub/room/single')
})

test('a phone that was offline learns whether a call is still ringing', async ({ openRoom }) => {
  const phones = await Promise.all([openRoom(linxia, laozhou), openRoom(laozhou, linxia)])
  const [caller, callee] = phones
  const offer = shown(callee).getByText('邀请你进行语音通话...')
  await callee.goto('about:blank')
  await call(caller, '语音通话')
  await expect(shown(caller)).toContainText('正在等待对方接受邀请......')
  await callee.goBack()
  await expect(offer).toBeVisible()
  await callee.reload()
  await expect(offer).toBeVisible()

  await callee.context().setOffline(true)
  await button(caller, '取消').tap()
  await expect(caller.locator('.msg-call').last()).toHaveText('取消通话')
  await expect(offer).toBeVisible()
  await callee.context().setOffline(false)
  await expect(offer).toBeHidden()

  await call(caller, '语音通话')
  await expect(offer).toBeVisible()
  await caller.context().setOffline(true)
  await button(callee, '挂断').tap()
  await caller.context().setOffline(false)
  await expect(caller.locator('.msg-call').last()).toHaveText('已拒绝')
})
