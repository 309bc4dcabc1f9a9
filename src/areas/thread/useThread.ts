import { ref, shallowReactive } from 'vue'
import { add, addReply, getList, getReplies, type CommentInfo, type CommentReply, type CommentRow } from '@/api/comment'
import type { Form, Said } from '@/composables/useCommentForm'
import { usePagedList } from '@/composables/usePagedList'
import { ownRow, useTalk, type OnScreen } from './useTalk'

export type ThreadReply = OnScreen<CommentReply>

export interface ThreadComment extends OnScreen<Omit<CommentInfo, 'commentReplyRespList'>> {
  /** First those that came from the server, in its order, then those that were written here since. */
  commentReplyRespList: ThreadReply[]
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
  const comments = usePagedList<ThreadComment>(async (page) => (await getList({ id, genre, ...page })).map(shownComment), {
    key: 'commentId',
    pageSize,
  })
  const talk = useTalk<OnScreen<CommentRow>>({ id, ...place, say, drop })

  /** What the reader has said last. */
  const latest = ref('')

  /** The comment that a row is, or stands under. */
  function commentOf(row: OnScreen<CommentRow>): ThreadComment | undefined {
    return comments.list.find((comment) => comment === row || comment.commentReplyRespList.some((reply) => reply === row))
  }

  async function say(said: Said, answered?: OnScreen<CommentRow>) {
    if (answered) {
      const comment = commentOf(answered)
      const sent = await addReply({ id, genre, pid: answered.commentId, ...said })
      const reply = shownReply({ ...ownRow(sent, said), toUserId: answered.userId, toUserName: answered.userName })
      if (comment) {
        comment.commentReplyRespList = [...comment.commentReplyRespList, reply]
        comment.replyCount += 1
        comment.open = true
      }
      latest.value = reply.commentId
    } else {
      const comment = shownComment({ ...ownRow(await add({ id, genre, ...said }), said), replyCount: 0, commentReplyRespList: [] })
      comments.add(comment)
      latest.value = comment.commentId
    }
    onCount(1)
  }

  function drop(row: OnScreen<CommentRow>) {
    const comment = commentOf(row)
    if (!comment) return
    if (comment === row) {
      comments.remove(comment.commentId)
      onCount(-1 - comment.replyCount)
      return
    }
    const replies = comment.commentReplyRespList
    if (replies.findIndex((reply) => reply === row) < comment.received) comment.received -= 1
    comment.commentReplyRespList = replies.filter((reply) => reply !== row)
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
      addReplies(comment, await nextReplies(comment))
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

function addReplies(comment: ThreadComment, batch: CommentReply[]) {
  const received = comment.commentReplyRespList.slice(0, comment.received)
  const own = comment.commentReplyRespList.slice(comment.received)
  const sameIn = (rows: ThreadReply[], reply: CommentReply) => rows.find(({ commentId }) => commentId === reply.commentId)
  const next = batch.filter((reply) => !sameIn(received, reply)).map((reply) => sameIn(own, reply) ?? shownReply(reply))
  comment.commentReplyRespList = [...received, ...next, ...own.filter((reply) => !next.includes(reply))]
  comment.received += next.length
  comment.nomore = batch.length < repliesAtOnce
}

function shownComment(comment: CommentInfo): ThreadComment {
  const replies = comment.commentReplyRespList.map(shownReply)
  return {
    ...comment,
    commentReplyRespList: replies,
    received: replies.length,
    loading: false,
    nomore: replies.length >= comment.replyCount,
    first: true,
    open: true,
    like: false,
  }
}

function shownReply(reply: CommentReply): ThreadReply {
  return shallowReactive({ ...reply, like: false })
}
