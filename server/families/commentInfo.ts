import type { QuotingReply } from '../../src/api/commentDetail.ts'
import type { CommentInfo, CommentReply, CommentRow, Sent } from '../../src/api/comment.ts'
import { articleType } from '../articles.ts'
import { comments, commentsOf, commentType, repliesIn, type Comment } from '../comments.ts'
import { page, refuse, refuseUnless, type Call, type Family, type Input } from '../family.ts'
import { itemOf } from '../items.ts'
import { likes } from '../marks.ts'
import { notify } from '../notices.ts'
import { newId } from '../records.ts'
import { now, timeText } from '../times.ts'
import { authorOf, userOf } from '../users.ts'
import { mediaOf, mentionsIn } from '../written.ts'

/** So many replies come with their comment. */
const repliesAtOnce = 5
const mostReplies = 100
const mostMentions = 4

export default {
  list: ({ input }) => ({ records: page(about(input), input).map(infoOf) }),
  easyList: ({ input }) => ({ records: page(about(input, articleType), input).map(infoOf) }),
  listNoLimit: ({ input }) => about(input).map(infoOf),

  getByCommentReplyListOffset({ input }): Sent<CommentReply>[] {
    const start = Math.max(input.number('offset'), 0)
    const count = Math.min(input.number('count', 10), mostReplies)
    return answersTo(input.text('commentId')).slice(start, start + count).map(replyOf)
  },
  /** The latest first. Each quotes what it answers, unless that is the comment itself. */
  getByCommentReplyList({ input }): Sent<QuotingReply>[] {
    const id = input.text('commentId')
    const quoted = (parentId: string) => (parentId === id ? undefined : comments.get(parentId))
    return page(answersTo(id).toReversed(), input).map((reply) => ({ ...replyOf(reply), ...quoteOf(quoted(reply.parentId)) }))
  },
  getByCommentId: ({ input }): Sent<CommentInfo> => infoOf(commentOf(input.text('commentId'))),

  add: (call) => infoOf(write(call)),
  addReply(call) {
    const answered = call.input.text('parentId')
    return replyOf(write(call, answered ? commentOf(answered) : undefined))
  },

  /** A comment goes with everything that was said under it. */
  delete({ input, userId }) {
    for (const id of input.texts('ids')) {
      const comment = commentOf(id)
      refuseUnless(comment.userId === userId, '只能删除自己的评论')
      for (const { commentId } of [comment, ...repliesIn(id)]) comments.remove(commentId)
    }
  },
} satisfies Family

/** The comments on an item without their replies, the latest first. */
function about(input: Input, type = input.text('businessType')): Readonly<Comment>[] {
  return commentsOf(type, input.text('businessId')).filter((comment) => !comment.threadId).reverse()
}

function commentOf(id: string): Readonly<Comment> {
  return comments.get(id) ?? refuse('该评论已被删除')
}

/** Everything that was said under a comment; for a reply, what answers it. The oldest first. */
function answersTo(id: string): readonly Readonly<Comment>[] {
  const { threadId } = commentOf(id)
  return threadId ? repliesIn(threadId).filter((reply) => reply.parentId === id) : repliesIn(id)
}

function write({ input, userId }: Call, answered?: Readonly<Comment>): Readonly<Comment> {
  // Who answers from a notice names the comment where others name the item.
  const { businessType, businessId } = answered ?? { businessType: input.text('businessType'), businessId: input.text('businessId') }
  const item = itemOf(businessType, businessId, userId)
  const content = input.text('content').trim()
  const mention = mentionsIn(input)
  refuseUnless(content, '请输入评论内容')
  refuseUnless(mention.length <= mostMentions, `最多只能@${mostMentions}个用户`)
  const comment = comments.put({
    commentId: newId(),
    businessId,
    businessType,
    threadId: answered ? answered.threadId || answered.commentId : '',
    parentId: answered?.commentId ?? '',
    userId,
    content,
    mention,
    media: input.records('media').map(mediaOf),
    createDate: now(),
    createRegion: userOf(userId).province,
    isCheck: '1',
  })

  const { coverImage, coverText, ext } = answered ? itemOf(commentType, comment.threadId) : item
  const place = answered ? { businessType: commentType, businessId: comment.threadId } : { businessType, businessId }
  for (const toUserId of new Set([answered?.userId ?? item.userId, ...mention.map((named) => named.userId)])) {
    notify({ userId, toUserId, type: 3, ...place, content, coverImage, coverText, ext: { ...ext, id: comment.commentId } })
  }
  return comment
}

function infoOf(comment: Readonly<Comment>): Sent<CommentInfo> {
  const replies = answersTo(comment.commentId)
  return { ...rowOf(comment), replyCount: replies.length, commentReplyRespList: replies.slice(0, repliesAtOnce).map(replyOf) }
}

function replyOf(reply: Readonly<Comment>): Sent<CommentReply> {
  const answered = comments.get(reply.parentId)
  return { ...rowOf(reply), toUserId: answered?.userId, toUserName: answered && authorOf(answered.userId).userName }
}

function quoteOf(answered?: Readonly<Comment>) {
  const { userId = '', userName = '', avatarUrl = '' } = answered ? authorOf(answered.userId) : {}
  return { replyUserId: userId, replyUserName: userName, replyAvatarUrl: avatarUrl, replyContent: answered?.content ?? '' }
}

function rowOf({ mention, createDate, ...comment }: Readonly<Comment>): Sent<CommentRow> {
  return {
    ...comment,
    ...authorOf(comment.userId),
    at: JSON.stringify(mention),
    createDate: timeText(createDate),
    praiseCount: likes.of(commentType, comment.commentId).length,
  }
}
