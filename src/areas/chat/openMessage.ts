import { ConversationType } from '@/api/conversationType'
import { msgTypes, type ImMessage, type MsgType } from '@/api/imMessage'
import type { Person } from '@/IM/inform'
import { openPage, type PageQuery } from '@/platform/pageStack'
import { previewPictures } from '@/platform/preview'
import { openMap } from '@/utils/device'
import { postPage, userPage } from '@/utils/navigation'

/** The functions that `doors` needs from the page with the message: an open chat or the chat history. */
export interface Around {
  /** Returns the loaded messages of the chat, so that the user can swipe from picture to picture. */
  messages: () => readonly ImMessage[]
  /** Shows the details of a group after a tap on the group's card in a chat. `referrer` is the user who has sent the card. */
  openGroup: (id: string, referrer: Person) => unknown
}

const to = (route: string, query: PageQuery) => () => openPage(route, query)
const pictureOf = (msg: ImMessage<typeof msgTypes.IMG>) => msg.localUrl || msg.extras.imgUrl

/** The functions that open a tapped message, by its type. Voice messages have their own play button instead. */
const doors: { [Type in MsgType]?: (msg: ImMessage<Type>, around: Around) => (() => unknown) | undefined } = {
  [msgTypes.IMG]: (msg, { messages }) => () => {
    const pictures = messages().filter((each) => each.msgType === msgTypes.IMG)
    return previewPictures(pictures.map(pictureOf), pictures.indexOf(msg))
  },
  [msgTypes.VIDEO]: ({ localUrl, extras }) => to('pages/preVideo/preVideo', { src: localUrl || extras.videoUrl }),
  [msgTypes.FACE]: ({ extras }) => () => previewPictures([extras.imgUrl], 0),
  [msgTypes.SEAT]: ({ extras }) => () => openMap({ ...extras, scale: 18 }),
  [msgTypes.NOTICE]: ({ extras: { id } }) => to('chatSub/group/notice/detail', { id }),
  [msgTypes.CARD]: ({ extras: { type, id }, from, nick }, { openGroup }) =>
    type === ConversationType.Single ? to(userPage, { id }) : () => openGroup(id, { userId: from, userName: nick }),
  [msgTypes.NOTE]: ({ extras: { id, mediaType } }) => (id ? to(...postPage(id, mediaType === '3')) : undefined),
}

/** Returns the action for a tap on a message. Undefined if there is nothing to open. */
export function doorOf(msg: ImMessage, around: Around): (() => unknown) | undefined {
  const door = doors[msg.msgType] as ((msg: ImMessage, around: Around) => (() => unknown) | undefined) | undefined
  return door?.(msg, around)
}
