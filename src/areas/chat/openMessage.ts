import { ConversationType } from '@/api/conversationType'
import { msgTypes, type ImMessage, type MsgType } from '@/api/imMessage'
import type { Person } from '@/IM/inform'
import { openPage, type PageQuery } from '@/platform/pageStack'
import { previewPictures } from '@/platform/preview'
import { openMap } from '@/utils/device'
import { postPage, userPage } from '@/utils/navigation'

/** The page that shows a message: an open chat or the chat history. */
export interface Around {
  /** Returns all loaded messages of the chat. When the user opens a picture, they can swipe to the other pictures in these messages. */
  messages: () => readonly ImMessage[]
  /** Shows the details of a group whose card `referrer` has sent. */
  openGroup: (id: string, referrer: Person) => unknown
}

const to = (route: string, query: PageQuery) => () => openPage(route, query)
const pictureOf = (msg: ImMessage<typeof msgTypes.IMG>) => msg.localUrl || msg.extras.imgUrl

/**
 * For each type of message, returns the function that runs when the user taps the message. Messages of the other types can't be tapped, or
 * contain their own buttons.
 */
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

export function doorOf(msg: ImMessage, around: Around): (() => unknown) | undefined {
  const door = doors[msg.msgType] as ((msg: ImMessage, around: Around) => (() => unknown) | undefined) | undefined
  return door?.(msg, around)
}
