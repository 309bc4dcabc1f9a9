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

/**
 * The limits in milliseconds: for a call without an answer (`answer`), for the engine to leave the call (`farewell`), and for reading an error
 * message (`failure`).
 */
const limits = { answer: 30_000, farewell: 1000, failure: 1000 }

/**
 * Runs a call by the rules in `callTable`. Two values exist only on the caller's phone: `to`, the id of the other user, and `msg`, the chat
 * message about the call.
 */
export function useCall(offered: CallChannel) {
  const chat = useChatStore()
  const page = usePage()
  const { to } = page.query
  /** A copy, because the store may remove the call before the page has closed. */
  const call = shallowReactive({ ...offered })
  const { msg } = call
  const engine = create(agora)
  const state = ref<CallState>(to ? 'calling' : 'answering')
  const duration = ref(0)
  /** The other user's uid in the call engine. 0 until they are connected. */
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
      // Corrects the counted duration. It may be too short, because browsers slow down the timers of hidden pages.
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

  /**
   * Stores the chat message about the call, as it would be if the call ended now. If the app crashes during the call, this message is sent
   * after the next start.
   */
  function prepareRecord() {
    if (!msg) return
    const content = callTable[state.value].hungUp?.content ?? msg.content
    chat.prepare({ ...msg, content, extras: { ...msg.extras, duration: duration.value } })
  }

  /** Triggers the event after `time` milliseconds, unless the call's state changes before. */
  function allow(time: number, event: CallEvent) {
    clearTimeout(timer)
    timer = setTimeout(() => happen(event), time)
  }

  function endWaiting() {
    clearTimeout(timer)
    stop()
  }

  /** Sends the signals one after the other. Otherwise, a cancellation could arrive before its call, and the other phone would ring for nothing. */
  function signal(msgType: NonNullable<CallStep['signal']>) {
    const { userId = '', userName = '', avatarUrl = '' } = useUserStore().userInfo
    const { channelId: roomId, isAudio } = call
    const content = msgType === dictateTypes.cancelCall ? '[取消通话]' : isAudio ? '[语音通话]' : '[视频通话]'
    const extras = { roomId, isAudio, from: { userId, userName, avatarUrl } }
    // A lost signal is ignored, because both phones stop waiting by themselves after a while. But if the server refuses the signal
    // for good, the call has failed.
    signals = signals.then(() => IM.dictate({ to, msgType, content, extras })).catch((error: unknown) => void (isGone(error) && fail(error)))
  }

  /** Ends a call that can't be started, and shows the reason. Does nothing if the call is already connected or over. */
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

  /** Asks for the permissions that the call needs. The call continues even if the user refuses, because they can still listen. */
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
  // The user can't go back during a call. The page closes by itself when the call is over.
  onBackPress(() => true)
  /** Ends the call at once if the page or the whole app is closed, so that the other user doesn't wait. */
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
