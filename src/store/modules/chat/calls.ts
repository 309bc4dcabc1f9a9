import { shallowRef } from 'vue'
import type { CallOffer, Dictate, ImMessage } from '@/api/imMessage'
import { appEvents } from '@/appEvents'
import IM, { dictateTypes, msgTypes } from '@/IM'
import { userDB } from '@/IM/dataCenter'
import { toast } from '@/platform/notices'
import { clearNotifications, notify } from '@/platform/notifications'
import { openPage } from '@/platform/pageStack'
import { loopPlay, stop } from '@/player/audio'

/** The current call on this phone. */
export interface CallChannel {
  channelId: string
  isAudio: boolean
  /** The id of the other user. The app loads the name and avatar from the server, because the other phone could send false data. */
  userId: string
  /** The name that the other phone has sent. Shown until the server's record of the user is loaded. */
  userName?: string
  /** The chat message about this call. Only set on the caller's phone. */
  msg?: ImMessage<typeof msgTypes.CALL>
  /** True once the call was accepted. Late signals about a refusal or a timeout are then ignored. */
  isAnswered?: boolean
}

/** How long an unanswered call rings while the app is in the background, in milliseconds. */
const patience = 30_000

/** Handles incoming calls, and the signals about calls between phones. A phone has at most one call at a time. */
export function createCalls(owner: () => string) {
  const channel = shallowRef<CallChannel>()
  /**
   * The id of the last call that the app has offered to the user. The server repeats the offer after a lost connection, but a declined call
   * must not ring twice.
   */
  let lastOffered = ''
  let stopRinging = () => {}

  function setChannel(call?: CallChannel) {
    channel.value = call
  }

  function receive({ from, ...dictate }: Dictate) {
    const call = channel.value
    const isWaiting = call?.msg && !call.isAnswered
    switch (dictate.msgType) {
      case dictateTypes.call:
        // Ignores an offer that was sent in another user's name, and a repeated offer.
        if (dictate.extras.from?.userId !== from || dictate.extras.roomId === lastOffered) break
        if (call) sayBusy(dictate.extras)
        else offer(dictate.extras)
        break
      case dictateTypes.busy:
        if (!isWaiting || call.channelId !== dictate.extras.roomId) break
        toast('对方正忙')
        appEvents.emit('callBusy', dictate.extras)
        break
      case dictateTypes.rejectCall:
        if (!isWaiting || call.userId !== from || (dictate.extras.roomId ?? call.channelId) !== call.channelId) break
        toast('对方已拒绝')
        appEvents.emit('callReject')
        break
      case dictateTypes.cancelCall:
      case dictateTypes.timeoutCall:
        if (!call || call.msg || call.channelId !== dictate.extras.roomId) break
        if (call.isAnswered && dictate.msgType === dictateTypes.timeoutCall) break
        if (dictate.msgType === dictateTypes.cancelCall) toast('对方已取消')
        end()
    }
  }

  function sayBusy(offered: CallOffer) {
    IM.dictate({ to: offered.from.userId, msgType: dictateTypes.busy, content: '[占线]', extras: offered }).catch(() => {})
    silenceOthers(offered)
  }

  /** Stops the ringing on the user's other phones and windows. */
  function silenceOthers(extras: CallOffer) {
    IM.dictate({ to: owner(), msgType: dictateTypes.timeoutCall, content: extras.isAudio ? '[语音通话]' : '[视频通话]', extras }).catch(() => {})
  }

  /** Accepts or declines the offered call. */
  function decide(isAccepted: boolean) {
    const call = channel.value
    if (!call) return
    const { channelId, isAudio, userId } = call
    setChannel(isAccepted ? { ...call, isAnswered: true } : undefined)
    if (!isAccepted) IM.dictate({ to: userId, msgType: dictateTypes.rejectCall, content: '[拒绝通话]' }).catch(() => {})
    const { userName = '', avatarUrl = '' } = userDB.get(userId)
    silenceOthers({ roomId: channelId, isAudio, from: { userId, userName, avatarUrl } })
  }

  function offer({ roomId, from: { userId, userName }, isAudio }: CallOffer) {
    lastOffered = roomId
    const call = { channelId: roomId, isAudio, userId, userName }
    setChannel(call)
    if (document.hidden) ring(call)
    else openOffer()
  }

  function openOffer() {
    if (!openPage('chatSub/room/receive')) setChannel()
  }

  /** Rings while the app is in the background. When the user returns, the page with the offered call opens. */
  function ring({ userId, userName, isAudio }: CallChannel) {
    const text = isAudio ? '[语音通话]' : '[视频通话]'
    const caller = userDB.load(userId).catch(() => userDB.get(userId))
    const shown = caller.then((record) => notify({ title: record.userName || userName || '来电', text, payload: { busType: 'CMD' } }))
    loopPlay('/static/voice/bell.mp3')
    const timer = setTimeout(end, patience)
    const ignoreReturn = appEvents.on('appShow', () => {
      stopRinging()
      openOffer()
    })
    stopRinging = () => {
      clearTimeout(timer)
      ignoreReturn()
      stop()
      void shown.then(clearNotifications)
      stopRinging = () => {}
    }
  }

  /** Ends the call. The call page closes when it receives the event `callCancel`. */
  function end() {
    stopRinging()
    if (!channel.value) return
    setChannel()
    appEvents.emit('callCancel')
  }

  /** Called when the page of a call closes. Does nothing if the phone already has another call. */
  function closeChannel(channelId: string) {
    if (channel.value?.channelId === channelId) setChannel()
  }

  return { channel, setChannel, closeChannel, decide, receive, end }
}

export type Calls = ReturnType<typeof createCalls>
