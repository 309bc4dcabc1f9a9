import type { CommentInfo, CommentReply, CommentRow, Sent } from '../../../src/api/comment.ts'
import type { QuotingReply } from '../../../src/api/commentDetail.ts'
import { page, refuse, refuseUnless, type Call, type Family } from '../../family.ts'
import { articleType } from '../../records/articles.ts'
import { refuseBlocked } from '../../records/blocks.ts'
import { comments, commentsOf, commentType, repliesIn, type Comment } from '../../records/comments.ts'
import { isHidden, itemOf, type Item } from '../../records/items.ts'
import { likes } from '../../records/marks.ts'
import { notify } from '../../records/notices.ts'
import { authorOf, userOf } from '../../records/users.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'
import { now, timeText } from '../../times.ts'
import { mediaOf, mentionsIn } from '../written.ts'

/** One page of a list of comments, in the form that the app expects. */
interface CommentPage {
  records: Sent<CommentInfo>[]
}

/** The number of replies that are sent together with a comment. */
const repliesAtOnce = 5
const mostReplies = 100
const mostMentions = 4
/** How long an equal comment counts as a repeated request after a lost response, in seconds. Later, it counts as a new comment. */
const patience = 120

export default {
  list: (call): CommentPage => ({ records: page(about(call), call.input).map(infoFor(call.visitorId)) }),
  easyList: (call): CommentPage => ({ records: page(about(call, articleType), call.input).map(infoFor(call.visitorId)) }),
  listNoLimit: (call): Sent<CommentInfo>[] => about(call).map(infoFor(call.visitorId)),

  getByCommentReplyListOffset(call): Sent<CommentReply>[] {
    const { input, visitorId } = call
    const start = Math.max(input.number('offset'), 0)
    const count = Math.min(input.number('count', 10), mostReplies)
    return answersTo(askedComment(call).commentId).slice(start, start + count).map(replyFor(visitorId))
  },
  /** Returns the replies to a comment, the latest first. If a reply answers another of these replies, it contains a quote of it. */
  getByCommentReplyList(call): Sent<QuotingReply>[] {
    const { input, visitorId } = call
    const id = askedComment(call).commentId
    const quoted = (parentId: string): Comment | undefined => (parentId === id ? undefined : comments.get(parentId))
    const replyOf = replyFor(visitorId)
    return page(answersTo(id).toReversed(), input).map((reply) => ({ ...replyOf(reply), ...quoteOf(quoted(reply.parentId)) }))
  },
  getByCommentId: (call): Sent<CommentInfo> => infoFor(call.visitorId)(askedComment(call)),

  add: (call): Sent<CommentInfo> => infoFor(call.userId)(write(call)),
  addReply(call): Sent<CommentReply> {
    const answered = call.input.text('parentId')
    return replyFor(call.userId)(write(call, answered ? commentOf(answered) : undefined))
  },

  /** Deletes comments with all of their replies. If an id belongs to a reply, only that reply is deleted. */
  delete({ input, userId }): void {
    for (const id of input.texts('ids')) {
      const comment = commentOf(id)
      refuseUnless(comment.userId === userId, '只能删除自己的评论')
      for (const { commentId } of [comment, ...repliesIn(id)]) comments.remove(commentId)
    }
  },
} satisfies Family

/** Returns the comments on an item without their replies, the latest first. If the item is hidden from the visitor, returns none. */
function about({ input, visitorId }: Call, type = input.text('businessType')): Readonly<Comment>[] {
  const id = input.text('businessId')
  return isHidden(type, id, visitorId) ? [] : commentsOf(type, id).filter((comment) => !comment.threadId).reverse()
}

/** Returns the comment that a request asks for. Refuses the request if the post or other item of the comment is hidden from the visitor. */
function askedComment({ input, visitorId }: Call): Readonly<Comment> {
  const comment = commentOf(input.text('commentId'))
  itemOf(comment.businessType, comment.businessId, visitorId)
  return comment
}

function commentOf(id: string): Readonly<Comment> {
  return comments.get(id) ?? refuse('该评论已被删除')
}

/** Returns all replies below a comment, the oldest first. If `id` belongs to a reply, returns only the direct answers to this reply. */
function answersTo(id: string): readonly Readonly<Comment>[] {
  const { threadId } = commentOf(id)
  return threadId ? repliesIn(threadId).filter((reply) => reply.parentId === id) : repliesIn(id)
}

function write({ input, userId }: Call, answered?: Readonly<Comment>): Readonly<Comment> {
  // For a reply, the type and the id come from the answered comment, because those in the request can be wrong.
  const { businessType, businessId } = answered ?? { businessType: input.text('businessType'), businessId: input.text('businessId') }
  const item = itemOf(businessType, businessId, userId)
  refuseBlocked(userId, item.userId)
  if (answered) refuseBlocked(userId, answered.userId)
  const content = input.longText('content', 'post').trim()
  const mention = mentionsIn(input)
  refuseUnless(content, '请输入评论内容')
  refuseUnless(mention.length <= mostMentions, `最多只能@${mostMentions}个用户`)
  const said = {
    userId,
    businessId,
    businessType,
    threadId: answered ? answered.threadId || answered.commentId : '',
    parentId: answered?.commentId ?? '',
    content,
    mention,
    media: input.records('media').map(mediaOf),
  }
  const known = madeBefore(commentsOf(businessType, businessId), said, patience)
  if (known) return known
  const comment = comments.put({ ...said, commentId: newId(), createDate: now(), createRegion: userOf(userId).province, isCheck: '1' })

  const place = { ...item, businessType, businessId }
  const subject = answered ? { ...itemOf(commentType, answered.commentId, userId), businessType: commentType, businessId: comment.threadId } : place
  tell(subject.userId, 3, comment, subject)
  for (const named of new Set(mention.map((each) => each.userId))) if (named !== subject.userId) tell(named, 4, comment, place)
  return comment
}

/** Sends a notice: `type` 3 is a comment or a reply, 4 a mention. */
function tell(toUserId: string, type: 3 | 4, { userId, content, commentId }: Comment, subject: Item & Pick<Comment, 'businessType' | 'businessId'>): void {
  const { businessType, businessId, coverImage, coverText, ext } = subject
  notify({ userId, toUserId, type, businessType, businessId, content, coverImage, coverText, ext: { ...ext, id: commentId } })
}

/** Returns a function that converts a comment for the app. The result also says whether the visitor likes the comment. */
function infoFor(visitorId?: string) {
  const replyOf = replyFor(visitorId)
  return (comment: Readonly<Comment>): Sent<CommentInfo> => {
    const replies = answersTo(comment.commentId)
    return { ...rowOf(comment, visitorId), replyCount: replies.length, commentReplyRespList: replies.slice(0, repliesAtOnce).map(replyOf) }
  }
}

function replyFor(visitorId?: string) {
  return (reply: Readonly<Comment>): Sent<CommentReply> => {
    const answered = comments.get(reply.parentId)
    return { ...rowOf(reply, visitorId), toUserId: answered?.userId, toUserName: answered && authorOf(answered.userId).userName }
  }
}

function quoteOf(answered?: Readonly<Comment>): Pick<QuotingReply, 'replyUserId' | 'replyUserName' | 'replyAvatarUrl' | 'replyContent'> {
  const { userId = '', userName = '', avatarUrl = '' } = answered ? authorOf(answered.userId) : {}
  return { replyUserId: userId, replyUserName: userName, replyAvatarUrl: avatarUrl, replyContent: answered?.content ?? '' }
}

function rowOf({ mention, createDate, ...comment }: Readonly<Comment>, visitorId?: string): Sent<CommentRow> {
  return {
    ...comment,
    ...authorOf(comment.userId),
    at: JSON.stringify(mention),
    createDate: timeText(createDate),
    praiseCount: likes.of(commentType, comment.commentId).length,
    like: likes.has(visitorId, commentType, comment.commentId) ? 1 : 0,
  }
}
