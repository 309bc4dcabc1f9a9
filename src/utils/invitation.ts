const invitations = ['爱评论的人运气都不差~', '说点什么吧，万一火了呢~', '喜欢就评论告诉TA', '喜欢就给个评论支持一下～']

/** Returns a random placeholder for an empty comment field. */
export function inviteToComment(): string {
  return invitations[Math.floor(Math.random() * invitations.length)] ?? ''
}
