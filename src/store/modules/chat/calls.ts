import { shallowRef } from 'vue'
import type { CallOffer, Dictate, ImMessage } from '@/api/imMessage'
import { appEvents } from '@/appEvents'
import IM, { dictateTypes, msgTypes } from '@/IM'
import { userDB } from '@/IM/dataCenter'
import { toast } from '@/platform/notices'
import { clearNotifications, notify } from '@/platform/notifications'
import { openPage } from '@/platform/pageStack'
import { loopPlay, stop } from '@/player/audio'

/** The call that is offered or under way on this phone. */
export interface CallChannel {
  channelId: string
  isAudio: boolean
  /** The other side. Its name and picture are those of its record, whatever its phone says. */
  userId: string
  /** What its phone says, for as long as the record hasn't come. */
  userName?: string
  /** The caller's record of the call, as it stands in the room. */
  msg?: ImMessage<typeof msgTypes.CALL>
  /** Both sides have agreed to it: who is busy or refuses now speaks of another call, and no offer runs out. */
  isAnswered?: boolean
}

/** So long the bell of an unanswered call rings, in milliseconds. */
const patience = 30_000

/** What others signal about the calls of a user, and the answers. At most one is under way on a phone. */
export function createCalls(owner: () => string) {
  const channel = shallowRef<CallChannel>()
  /** The server offers a call again to a phone that was away: who has turned from it isn't asked twice. */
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
        // Nobody calls in the name of another.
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

  /** What one phone or window of the user has decided ends the ringing of the others. */
  function silenceOthers(extras: CallOffer) {
    IM.dictate({ to: owner(), msgType: dictateTypes.timeoutCall, content: extras.isAudio ? '[语音通话]' : '[视频通话]', extras }).catch(() => {})
  }

  /** The user takes the offered call, or doesn't. */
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
    else answer()
  }

  function answer() {
    if (!openPage('chatSub/room/receive')) setChannel()
  }

  /** Nobody looks: the bell rings until the user comes, or the caller has waited long enough. */
  function ring({ userId, userName, isAudio }: CallChannel) {
    const text = isAudio ? '[语音通话]' : '[视频通话]'
    const caller = userDB.load(userId).catch(() => userDB.get(userId))
    const shown = caller.then((record) => notify({ title: record.userName || userName || '来电', text, payload: { busType: 'CMD' } }))
    loopPlay('/static/voice/bell.mp3')
    const timer = setTimeout(end, patience)
    const ignoreReturn = appEvents.on('appShow', () => {
      stopRinging()
      answer()
    })
    stopRinging = () => {
      clearTimeout(timer)
      ignoreReturn()
      stop()
      void shown.then(clearNotifications)
      stopRinging = () => {}
    }
  }

  /** Whatever page shows the call hears of its end. */
  function end() {
    stopRinging()
    if (!channel.value) return
    setChannel()
    appEvents.emit('callCancel')
  }

  /** The page of a call has closed: the phone is free again, unless another call has come meanwhile. */
  function closeChannel(channelId: string) {
    if (channel.value?.channelId === channelId) setChannel()
  }

  return { channel, setChannel, closeChannel, decide, receive, end }
}

export type Calls = ReturnType<typeof createCalls>
