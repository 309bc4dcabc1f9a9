import type { UserInfo } from '../../src/api/user.ts'
import { articlesOf, articleType } from './articles.ts'
import { fansOf, followedBy } from './follows.ts'
import { likes, stars } from './marks.ts'
import { hasOrdered } from './orders.ts'
import { postsOf, postType } from './posts.ts'
import type { User } from './users.ts'

/** Returns all data of a user, including private data such as the phone number. Other users may only get a part of this data. */
export function userInfoOf(user: Readonly<User>): UserInfo {
  const { userId } = user
  const posts = postsOf(userId)
  const articles = articlesOf(userId)
  const received = (marks: typeof likes) =>
    posts.reduce((sum, post) => sum + marks.of(postType, post.dynamicId).length, 0) +
    articles.reduce((sum, article) => sum + marks.of(articleType, article.articleId).length, 0)
  return {
    ...user,
    attentionCount: followedBy(userId).length,
    fansCount: fansOf(userId).length,
    dynamicCount: posts.length,
    praiseCount: received(likes),
    starCount: received(stars),
    hasOrder: hasOrdered(userId),
  }
}
