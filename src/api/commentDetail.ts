import { blankComment, blankReply, readComment, type CommentInfo, type CommentReply, type Sent } from './comment'
import { get, rows } from './mainAjax'
import { withMention, type Paging } from './records'

/** A reply on the page of a single comment. If it responds to another reply, the fields below quote that other reply. */
export interface QuotingReply extends CommentReply {
  replyUserId: string
  replyUserName: string
  replyAvatarUrl: string
  /** Text with `<u>` around mentions and `<e>` around emoji. */
  replyContent: string
}

interface OfComment extends Paging {
  bid: string
  genre: number | string
  cid: string
}

export const getCommentById = async (commentId: string) =>
  readComment(await get<Sent<CommentInfo>>('/commentInfo/getByCommentId', { commentId }, blankComment))
export const getReplies = async ({ bid, genre, cid, pageNo = 1, pageSize = 10 }: OfComment): Promise<QuotingReply[]> => {
  const page = { businessId: bid, businessType: genre, commentId: cid, pageNo, pageSize }
  return (await rows<Sent<QuotingReply>>('/commentInfo/getByCommentReplyList', page, blankReply)).map(withMention)
}
