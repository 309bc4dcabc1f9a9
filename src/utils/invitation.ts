const invitations = ['爱评论的人运气都不差~', '说点什么吧，万一火了呢~', '喜欢就评论告诉TA', '喜欢就给个评论支持一下～']

/** What a comment box says while it is empty: each page that opens says something else. */
export function inviteToComment(): string {
  return invitations[Math.floor(Math.random() * invitations.length)] ?? ''
}
