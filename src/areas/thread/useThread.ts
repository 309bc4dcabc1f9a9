import { ref, shallowReactive } from 'vue'
import { add, addReply, getList, getReplies, type CommentInfo, type CommentReply, type CommentRow } from '@/api/comment'
import type { Form, Said } from '@/composables/useCommentForm'
import { usePagedList } from '@/composables/usePagedList'
import { ownRow, useTalk } from './useTalk'

export interface ThreadComment extends Omit<CommentInfo, 'commentReplyRespList'> {
  /** First those that came from the server, in its order, then those that were written here since. */
  commentReplyRespList: CommentReply[]
  /** How many of them came from the server. */
  received: number
  /** More replies are on their way, or there are none. */
  loading: boolean
  nomore: boolean
  /** Nobody has asked for more replies yet. */
  first: boolean
  /** Its replies are shown. */
  open: boolean
}

interface Item {
  id: string
  genre: number | string
  placeholder: () => string
  form: () => Form | null
  pageSize: number
  likedText?: string
  complaint?: string
  /** So many comments and replies came, or went. */
  onCount: (change: number) => void
}

const repliesAtOnce = 5

export type Thread = ReturnType<typeof useThread>

/** What people say about an item: comments page by page, each with its replies. */
export function useThread({ id, genre, pageSize, onCount, ...place }: Item) {
  const comments = usePagedList<ThreadComment>(
    async (page) => (await getList({ id, genre, ...page })).map((comment) => shownComment(comment, commentOf(comment))),
    { key: 'commentId', pageSize },
  )
  const talk = useTalk<CommentRow>({ id, ...place, say, drop })

  /** What the reader has said last. */
  const latest = ref('')

  /** The comment that a row is, or stands under, also when the list was read again since. */
  function commentOf({ commentId }: Partial<CommentRow>): ThreadComment | undefined {
    return comments.list.find((comment) => commentId && [comment, ...comment.commentReplyRespList].some((row) => row.commentId === commentId))
  }

  async function say(said: Said, answered?: CommentRow) {
    const sent = await (answered ? addReply({ id, genre, pid: answered.commentId, ...said }) : add({ id, genre, ...said }))
    const known = commentOf(sent)
    // It was sent before, that answer got lost, and the list has been read again since.
    if (known) known.open = true
    else {
      const row = ownRow(sent, said)
      if (answered) addOwnReply(commentOf(answered), shownReply({ ...row, toUserId: answered.userId, toUserName: answered.userName }))
      else comments.add(shownComment({ ...row, replyCount: 0, commentReplyRespList: [] }))
      onCount(1)
    }
    latest.value = sent.commentId ?? ''
  }

  function drop({ commentId }: CommentRow) {
    const comment = commentOf({ commentId })
    if (!comment) return
    if (comment.commentId === commentId) {
      comments.remove(commentId)
      onCount(-1 - comment.replyCount)
      return
    }
    const replies = comment.commentReplyRespList
    if (replies.findIndex((reply) => reply.commentId === commentId) < comment.received) comment.received -= 1
    comment.commentReplyRespList = replies.filter((reply) => reply.commentId !== commentId)
    comment.replyCount -= 1
    onCount(-1)
  }

  /** Brings more replies of a comment; once all are here, shows or hides them. */
  async function unfold(comment: ThreadComment) {
    if (comment.loading) return
    if (comment.nomore) {
      comment.open = !comment.open
      return
    }
    comment.loading = true
    try {
      addReplies(comment, (await nextReplies(comment)).map(shownReply))
      comment.first = false
    } finally {
      comment.loading = false
    }
  }

  async function nextReplies(comment: ThreadComment): Promise<CommentReply[]> {
    const offset = comment.received
    const batch = await getReplies({ id, genre, cId: comment.commentId, offset, count: repliesAtOnce })
    // Where the reader has deleted a reply meanwhile, the later ones have moved up.
    return offset === comment.received ? batch : nextReplies(comment)
  }

  comments.refresh()
  return { comments, latest, talk, unfold }
}

function addOwnReply(comment: ThreadComment | undefined, reply: CommentReply) {
  if (!comment) return
  comment.commentReplyRespList = [...comment.commentReplyRespList, reply]
  comment.replyCount += 1
  comment.open = true
}

function addReplies(comment: ThreadComment, batch: CommentReply[]) {
  const received = comment.commentReplyRespList.slice(0, comment.received)
  const own = comment.commentReplyRespList.slice(comment.received)
  const sameIn = (rows: CommentReply[], reply: CommentReply) => rows.find(({ commentId }) => commentId === reply.commentId)
  const next = batch.filter((reply) => !sameIn(received, reply)).map((reply) => sameIn(own, reply) ?? reply)
  comment.commentReplyRespList = [...received, ...next, ...own.filter((reply) => !next.includes(reply))]
  comment.received += next.length
  comment.nomore = batch.length < repliesAtOnce
}

/** The server sends a comment with its first replies. When it sends it again, the later ones stay, which the reader has unfolded or written. */
function shownComment(comment: CommentInfo, known?: ThreadComment): ThreadComment {
  const { commentReplyRespList: shown = [], received = 0, loading = false, first = true, open = true } = known ?? {}
  const sent = comment.commentReplyRespList.map(shownReply)
  const place = shown.findLastIndex((reply) => sent.some(({ commentId }) => commentId === reply.commentId)) + 1
  const later = sent.length < comment.replyCount ? shown.slice(place) : []
  return {
    ...comment,
    commentReplyRespList: [...sent, ...later],
    received: sent.length + Math.min(Math.max(received - place, 0), later.length),
    loading,
    nomore: sent.length + later.length >= comment.replyCount,
    first,
    open,
  }
}

function shownReply(reply: CommentReply): CommentReply {
  return shallowReactive({ ...reply })
}
