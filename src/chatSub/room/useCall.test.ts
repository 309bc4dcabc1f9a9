import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import type { ImMessage } from '@/api/imMessage'
import { appEvents } from '@/appEvents'
import IM, { dictateTypes } from '@/IM'
import type { CallEvents } from '@/platform/callEngine'
import { createEmitter } from '@/platform/emitter'
import { pageKey } from '@/platform/page'
import { openPage, pages, relaunch, startPages, topPage } from '@/platform/pageStack'
import type { CallChannel } from '@/store/modules/chat/calls'
import { useCall } from './useCall'

/** A fake call engine, whose events the tests trigger. */
let engine: ReturnType<typeof createEmitter<CallEvents>>
const operations = { joinChannel: vi.fn(() => Promise.resolve()), leaveChannel: vi.fn(), disableVideo: vi.fn(), destroy: vi.fn() }
vi.mock('@/platform/callEngine', () => ({
  create: () => ({ addListener: engine.on, enableAudio() {}, enableVideo() {}, startPreview() {}, ...operations }),
}))
vi.mock('@/api/agora', () => ({ createChannel: () => Promise.resolve('token') }))
vi.mock('@/utils/permission', () => ({ requestAndroidPermission: () => Promise.resolve(1) }))
vi.mock('@/player/audio', () => ({ loopPlay() {}, stop() {} }))
vi.mock('@/store/modules/user', () => ({ useUserStore: () => ({ userInfo: { userId: '12', userName: 'Amy' } }) }))
const chat = { channel: undefined as CallChannel | undefined, prepare: vi.fn<(message: ImMessage<5>) => void>(), deliver: vi.fn(), giveUp: vi.fn(), setChannel: vi.fn(), closeChannel: vi.fn() }
vi.mock('@/store/modules/chat', () => ({ useChatStore: () => chat }))

const { call, cancelCall, timeoutCall } = dictateTypes
const signals: number[] = []

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  signals.length = 0
  engine = createEmitter<CallEvents>()
  vi.spyOn(IM, 'dictate').mockImplementation(({ msgType }) => Promise.resolve(void signals.push(msgType)))
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  relaunch('home')
})
afterEach(() => vi.useRealTimers())

/**
 * The events that can occur in a `course`, which is the text with the steps of a test. A course can also contain `hangUp`, and numbers: the
 * seconds to wait.
 */
const happenings = {
  joined: () => engine.emit('JoinChannelSuccess'),
  answered: () => engine.emit('UserJoined', 7),
  videoOff: () => engine.emit('UserEnableVideo', { uid: 7, enabled: false }),
  gone: () => engine.emit('UserOffline', 7),
  left: () => engine.emit('LeaveChannel'),
  busy: () => appEvents.emit('callBusy', { roomId: 'r', isAudio: false, from: { userId: '12', userName: 'Amy', avatarUrl: '' } }),
  refused: () => appEvents.emit('callReject'),
  over: () => appEvents.emit('callCancel'),
  closed: () => relaunch('home'),
  quit: () => window.dispatchEvent(new Event('pagehide')),
}

async function lead(isCaller: boolean, course: string) {
  const msg = isCaller ? ({ content: '[视频通话]', extras: { type: 'video', duration: 0 } } as ImMessage<5>) : undefined
  const offered = { channelId: 'r', isAudio: false, userId: '13', msg }
  openPage('chatSub/room/call', isCaller ? { to: '13' } : {})
  let hangUp = () => {}
  const setup = () => {
    hangUp = useCall(offered).hangUp
    return () => undefined
  }
  const page = mount(defineComponent(setup), { global: { provide: { [pageKey as symbol]: topPage() } } })
  await vi.advanceTimersByTimeAsync(0)
  for (const event of course.split(' ')) {
    if (event === 'hangUp') hangUp()
    else if (event in happenings) happenings[event as keyof typeof happenings]()
    else await vi.advanceTimersByTimeAsync(Number(event) * 1000)
  }
  await vi.advanceTimersByTimeAsync(1)
  page.unmount()
  return { isOpen: pages.length > 1, msg }
}

test.each([
  ['joined 3 answered 75 hangUp left', '[视频通话]', 75, [call]],
  ['joined answered 2 gone left', '[视频通话]', 2, [call]],
  ['joined answered 2 videoOff 3 gone left', '[语音通话]', 5, [call]],
  ['joined busy left', '[占线]', 0, [call]],
  ['joined refused left', '[已拒绝]', 0, [call]],
  ['joined 29 hangUp left', '[取消通话]', 0, [call, cancelCall]],
  ['joined 30 left', '[接听超时]', 0, [call, timeoutCall]],
  // The engine doesn't confirm the end of the call, or events come too late.
  ['joined answered 4 hangUp 1', '[视频通话]', 4, [call]],
  ['joined refused busy answered hangUp gone over left left', '[已拒绝]', 0, [call]],
  ['joined answered busy refused 31 gone left', '[视频通话]', 31, [call]],
  // The page or the app is closed, or the caller hangs up before the other phone rings.
  ['joined answered 6 closed', '[视频通话]', 6, [call]],
  ['joined 3 quit', '[取消通话]', 0, [call, cancelCall]],
  ['hangUp left joined', '[取消通话]', 0, []],
])('the caller sends the right signals and the result of the call: %s', async (course, content, duration, told) => {
  const { isOpen, msg } = await lead(true, course)
  expect(signals).toEqual(told)
  expect(msg?.content).toBe(content)
  expect(msg?.extras.duration).toBe(duration)
  expect(isOpen, 'the page is still open').toBe(false)
  expect(chat.deliver.mock.calls).toEqual([[msg]])
  expect(chat.closeChannel).toHaveBeenCalledWith('r')
})

test.each(['joined answered 3 hangUp left', 'joined answered gone left', 'joined hangUp left', 'joined over left', 'joined 30 left'])('the phone that was called sends no signals and no message: %s', async (course) => {
  expect(await lead(false, course)).toEqual({ isOpen: false, msg: undefined })
  expect(signals).toEqual([])
  expect(chat.deliver).not.toHaveBeenCalled()
})

test('stores the result of the call so far every second, in case the app is closed', async () => {
  await lead(true, 'joined answered 4 videoOff 1 gone')
  const kept = chat.prepare.mock.calls.map(([{ content, extras }]) => `${content} ${extras.duration}`)
  expect(kept).toEqual(['[取消通话] 0', ...[0, 1, 2, 3, 4].map((second) => `[视频通话] ${second}`), '[语音通话] 5'])
})

test('a call that fails to start closes its page and marks its message as failed', async () => {
  operations.joinChannel.mockRejectedValueOnce(new Error('通话连接失败'))
  const { isOpen, msg } = await lead(true, '1')
  expect(chat.giveUp.mock.calls).toEqual([[msg, '通话连接失败']])
  expect(chat.deliver).not.toHaveBeenCalled()
  expect(signals).toEqual([])
  expect(isOpen, 'the page is still open').toBe(false)
  expect(operations.destroy).toHaveBeenCalled()
})

test('a call ends if the server refuses it, but not if a signal is lost', async () => {
  const refusal = Object.assign(new Error('对方已屏蔽你的消息'), { retCode: '10022' })
  vi.spyOn(IM, 'dictate').mockRejectedValueOnce(refusal)
  const { isOpen, msg } = await lead(true, 'joined 1')
  expect(chat.giveUp.mock.calls).toEqual([[msg, '对方已屏蔽你的消息']])
  expect(chat.deliver).not.toHaveBeenCalled()
  expect(isOpen, 'the page is still open').toBe(false)
  vi.spyOn(IM, 'dictate').mockRejectedValueOnce(new TypeError('no network'))
  expect(await lead(true, 'joined 1')).toMatchObject({ isOpen: true })
})
