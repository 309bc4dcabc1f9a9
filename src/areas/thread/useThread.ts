import { ref, shallowReactive } from 'vue'
import { add, addReply, getList, getReplies, type CommentInfo, type CommentReply, type CommentRow } from '@/api/comment'
import type { Form, Said } from '@/composables/useCommentForm'
import { usePagedList } from '@/composables/usePagedList'
import { ownRow, useTalk } from './useTalk'

export interface ThreadComment extends Omit<CommentInfo, 'commentReplyRespList'> {
  /** The loaded replies in the server's order, followed by the user's new replies. */
  commentReplyRespList: CommentReply[]
  /** The number of loaded replies at the start of `commentReplyRespList`. */
  received: number
  loading: boolean
  nomore: boolean
  /** True until the user has loaded more replies. */
  first: boolean
  /** True if the replies are visible. */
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
  /** Called after comments or replies were added or deleted. `change` is negative after a deletion. */
  onCount: (change: number) => void
}

const repliesAtOnce = 5

export type Thread = ReturnType<typeof useThread>

/** The comments on an item, each with its replies. The comments load page by page. */
export function useThread({ id, genre, pageSize, onCount, ...place }: Item) {
  const comments = usePagedList<ThreadComment>(
    async (page) => (await getList({ id, genre, ...page })).map((comment) => shownComment(comment, commentOf(comment))),
    { key: 'commentId', pageSize },
  )
  const talk = useTalk<CommentRow>({ id, ...place, say, drop })

  /** The id of the last comment or reply that the user has sent. */
  const latest = ref('')

  /** Returns the comment with the row's id. If the row is a reply, returns the comment to which it belongs. */
  function commentOf({ commentId }: Partial<CommentRow>): ThreadComment | undefined {
    return comments.list.find((comment) => commentId && [comment, ...comment.commentReplyRespList].some((row) => row.commentId === commentId))
  }

  async function say(said: Said, answered?: CommentRow) {
    const sent = await (answered ? addReply({ id, genre, pid: answered.commentId, ...said }) : add({ id, genre, ...said }))
    const known = commentOf(sent)
    // An earlier attempt may have reached the server although its response was lost. Then the reloaded list already contains the comment.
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

  /** Loads more replies to a comment. If all replies are loaded, shows or hides them. */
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
    // If the user has deleted a reply meanwhile, the server may have left out one of the next replies. So the replies are requested again.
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

/** Prepares a comment for the list. The server sends only the first replies. Later replies are taken from `known`, the comment in the old list. */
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
