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

/** What shows a message, by its kind. Each view takes the message (`msg`) and whether it stands in the records (`isRecord`). */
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

/** These stand in a coloured bubble, the others need none. */
export const inBubble: readonly MsgType[] = [msgTypes.TEXT, msgTypes.AUDIO, msgTypes.CALL]
