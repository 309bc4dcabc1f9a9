import type { Component } from 'vue'
import { msgTypes, type MsgType } from '@/api/imMessage'
import MsgAudio from './MsgAudio.vue'
import MsgCall from './MsgCall.vue'
import MsgCard from './MsgCard.vue'
import MsgFace from './MsgFace.vue'
import MsgNote from './MsgNote.vue'
import MsgNotice from './MsgNotice.vue'
import MsgPic from './MsgPic.vue'
import MsgSeat from './MsgSeat.vue'
import MsgText from './MsgText.vue'
import MsgVideo from './MsgVideo.vue'

/** The components that show the contents of messages. Some have the prop `isRecord`: it is true in the chat history and in search results. */
export const views: Partial<Record<MsgType, Component>> = {
  [msgTypes.TEXT]: MsgText,
  [msgTypes.IMG]: MsgPic,
  [msgTypes.AUDIO]: MsgAudio,
  [msgTypes.VIDEO]: MsgVideo,
  [msgTypes.CALL]: MsgCall,
  [msgTypes.SEAT]: MsgSeat,
  [msgTypes.FACE]: MsgFace,
  [msgTypes.NOTICE]: MsgNotice,
  [msgTypes.CARD]: MsgCard,
  [msgTypes.NOTE]: MsgNote,
}

/** The types of messages that an open chat shows in a speech bubble. */
export const inBubble: readonly MsgType[] = [msgTypes.TEXT, msgTypes.AUDIO, msgTypes.CALL]
