import { ref, shallowReactive } from 'vue'
import { createChannel } from '@/api/agora'
import { permissionsFor } from '@/areas/chat/startCall'
import { leavePage } from '@/composables/leavePage'
import { showFailure } from '@/composables/useAction'
import { useAppEvent } from '@/composables/useAppEvent'
import { agora } from '@/config'
import IM, { dictateTypes } from '@/IM'
import { create } from '@/platform/callEngine'
import { toast } from '@/platform/notices'
import { onBackPress, onUnload, usePage } from '@/platform/page'
import { keepScreenOn } from '@/platform/wakeLock'
import { loopPlay, stop } from '@/player/audio'
import { useChatStore } from '@/store/modules/chat'
import type { CallChannel } from '@/store/modules/chat/calls'
import { useUserStore } from '@/store/modules/user'
import { isGone } from '@/utils/ajax'
import { reasonOf } from '@/utils/reasonOf'
import { requestAndroidPermission } from '@/utils/permission'
import { callTable, type CallEvent, type CallState, type CallStep } from './callTable'

/** Milliseconds: for the other side to answer, for the engine to leave the channel, and to read why a call has failed. */
const limits = { answer: 30_000, farewell: 1000, failure: 1000 }

/**
 * Leads one call from the opening of its page to the end, by the rules of `callTable`. The caller's side, which the page's `to`
 * tells, has the record: it gets its last words here and is sent when the call is over.
 */
export function useCall(offered: CallChannel) {
  const chat = useChatStore()
  const page = usePage()
  const { to } = page.query
  /** A copy: what the store holds may be gone before the page is. */
  const call = shallowReactive({ ...offered })
  const { msg } = call
  const engine = create(agora)
  const state = ref<CallState>(to ? 'calling' : 'answering')
  const duration = ref(0)
  /** The other side's, once it is there. */
  const uid = ref(0)
  const isMute = ref(false)
  const isSpeaker = ref(true)
  let timer: ReturnType<typeof setTimeout> | undefined
  let counter: ReturnType<typeof setInterval> | undefined
  let start = 0
  const elapsed = () => (performance.now() - start) / 1000
  let signals = Promise.resolve()

  const entered: Partial<Record<CallState, () => void>> = {
    answering: () => allow(limits.answer, 'unanswered'),
    ringing() {
      prepareRecord()
      loopPlay('/static/voice/bell.mp3')
      allow(limits.answer, 'unanswered')
    },
    connected() {
      endWaiting()
      change({ isAnswered: true })
      start = performance.now()
      tick()
      counter = setInterval(tick, 1000)
    },
    leaving() {
      endWaiting()
      clearInterval(counter)
      // In a hidden page the counter sleeps.
      if (counter) duration.value = Math.max(duration.value, Math.floor(elapsed()))
      allow(limits.farewell, 'left')
      engine.leaveChannel()
    },
    closed() {
      if (msg) {
        msg.extras = { ...msg.extras, duration: duration.value }
        chat.deliver(msg)
      }
      void leavePage(page)
    },
    failed() {
      endWaiting()
      void leavePage(page, { wait: limits.failure })
    },
  }

  function happen(event: CallEvent) {
    const step = callTable[state.value][event]
    if (!step) return
    if (step.signal) signal(step.signal)
    if (msg && step.content) msg.content = step.content
    if (event === 'videoOff') goOnAsVoice()
    if (step.to === state.value) return
    state.value = step.to
    entered[step.to]?.()
  }

  function tick() {
    duration.value = Math.round(elapsed())
    prepareRecord()
  }

  /** From the first ring on a record of the call is ready to be sent: the other side gets it even when this app is killed. */
  function prepareRecord() {
    if (!msg) return
    const content = callTable[state.value].hungUp?.content ?? msg.content
    chat.prepare({ ...msg, content, extras: { ...msg.extras, duration: duration.value } })
  }

  /** After so many milliseconds in this state, something happens by itself. */
  function allow(time: number, event: CallEvent) {
    clearTimeout(timer)
    timer = setTimeout(() => happen(event), time)
  }

  function endWaiting() {
    clearTimeout(timer)
    stop()
  }

  /** One after the other, or the cancelling could overtake the offer. */
  function signal(msgType: NonNullable<CallStep['signal']>) {
    const { userId = '', userName = '', avatarUrl = '' } = useUserStore().userInfo
    const { channelId: roomId, isAudio } = call
    const content = msgType === dictateTypes.cancelCall ? '[取消通话]' : isAudio ? '[语音通话]' : '[视频通话]'
    const extras = { roomId, isAudio, from: { userId, userName, avatarUrl } }
    // A lost signal does no harm, since the other side stops waiting by itself. But a call that the server refuses has failed.
    signals = signals.then(() => IM.dictate({ to, msgType, content, extras })).catch((error: unknown) => void (isGone(error) && fail(error)))
  }

  /** Who has hung up meanwhile needs no reason. */
  function fail(error: unknown) {
    if (!callTable[state.value].failed) return
    showFailure(error)
    if (msg) chat.giveUp(msg, reasonOf(error) || '通话连接失败')
    happen('failed')
  }

  function change(fields: Partial<CallChannel>) {
    Object.assign(call, fields)
    if (chat.channel?.channelId === call.channelId) chat.setChannel({ ...call })
  }

  function goOnAsVoice() {
    engine.disableVideo()
    route(false)
    if (msg) msg.extras = { ...msg.extras, type: 'voice' }
    change({ isAudio: true })
  }

  function route(toSpeaker: boolean) {
    engine.setEnableSpeakerphone?.(toSpeaker)
    isSpeaker.value = toSpeaker
  }

  function mute(isOff: boolean) {
    engine.enableLocalAudio(!isOff)
    isMute.value = isOff
  }

  /** Whatever the answers, the call goes on: the user can still listen. */
  async function askUser() {
    for (const permission of permissionsFor(call.isAudio)) {
      const isGranted = (await requestAndroidPermission(permission)) === 1
      if (!isGranted && permission === 'android.permission.RECORD_AUDIO') toast('没有麦克风权限，对方听不到你', { duration: 3000 })
    }
  }

  async function join() {
    try {
      const [token] = await Promise.all([createChannel(call.channelId), askUser()])
      if (call.isAudio) {
        engine.enableAudio()
        engine.setDefaultAudioRoutetoSpeakerphone?.(true)
      } else {
        engine.enableVideo()
        engine.startPreview()
      }
      await engine.joinChannel(token, call.channelId)
    } catch (error) {
      fail(error)
    }
  }

  engine.addListener('JoinChannelSuccess', () => happen('joined'))
  engine.addListener('UserJoined', (joined) => {
    uid.value = joined
    happen('answered')
  })
  engine.addListener('UserOffline', () => happen('gone'))
  engine.addListener('LeaveChannel', () => happen('left'))
  engine.addListener('UserEnableVideo', ({ enabled }) => enabled || happen('videoOff'))
  engine.addListener('Error', (error) => console.error('A call has a fault', error))
  useAppEvent('callBusy', () => happen('busy'))
  useAppEvent('callReject', () => happen('refused'))
  useAppEvent('callCancel', () => happen('gone'))

  const releaseScreen = keepScreenOn()
  // The page goes when the call is over, and only then.
  onBackPress(() => true)
  /** Something else closes the page, or the whole app: the other side must not wait. */
  function breakOff() {
    happen('hungUp')
    happen('left')
  }
  window.addEventListener('pagehide', breakOff)
  onUnload(() => {
    window.removeEventListener('pagehide', breakOff)
    breakOff()
    endWaiting()
    engine.destroy()
    releaseScreen()
    chat.closeChannel(call.channelId)
  })
  entered[state.value]?.()
  void join()

  return { call, engine, duration, uid, isMute, isSpeaker, mute, route, toVoice: () => happen('videoOff'), hangUp: () => happen('hungUp') }
}
