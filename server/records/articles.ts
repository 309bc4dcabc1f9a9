import type { ArticleInfo } from '../../src/api/article.ts'
import type { ArticleCard } from '../../src/api/dynamic.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { commentsOf } from './comments.ts'
import { addKind } from './items.ts'
import { likes } from './marks.ts'
import { topicNames } from './topics.ts'
import { authorOf } from './users.ts'
import { isVisible, visibleOf } from './visibility.ts'

/** The `businessType` of articles. Likes, comments and collections store it together with the id of the article. */
export const articleType = '2'

export interface Article {
  articleId: string
  userId: string
  title: string
  summary: string
  coverImage: { mediaUrl: string; width: number; height: number }
  /** HTML. */
  content: string
  /** The original author and URL of a reposted article, otherwise empty. */
  author: string
  sourceUrl: string
  /** "1" cats, "2" dogs, "3" small pets, "4" health, "5" training, "6" food, or empty. */
  category: string
  topicIds: string[]
  circleId: string
  moduleId: string
  visitCount: number
  /** The author's reward for the article, in grams of cans. */
  earned?: number
  /** Unix time in seconds. */
  createDate: number
  isCheck: string
  isDeleted: boolean
}

/** Ordered by time, the oldest first. */
export const articles = table<Article>('article', (article) => article.articleId)

const byUser = gathered(articles, (article) => article.userId)
export const articlesOn = gathered(articles, (article) => article.topicIds)

/** Returns a user's articles that the visitor may see, the latest first. */
export function articlesOf(userId: string, visitorId?: string): Readonly<Article>[] {
  return visibleOf(byUser(userId), visitorId)
}

export function articleInfoOf(article: Readonly<Article>, visitorId?: string): ArticleInfo {
  const { articleId, title, summary, coverImage, content, author, sourceUrl, isCheck, visitCount } = article
  return {
    ...authorOf(article.userId),
    articleId,
    title,
    summary,
    coverImage: coverImage.mediaUrl,
    content,
    author,
    sourceUrl,
    isCheck,
    isPraise: likes.has(visitorId, articleType, articleId) ? 1 : 0,
    praiseCount: likes.of(articleType, articleId).length,
    commentCount: commentsOf(articleType, articleId).length,
    visitCount,
    isTop: 0,
  }
}

/** Returns an article for a list. Its `content` is empty. */
export function articleRowOf(article: Readonly<Article>, visitorId?: string): ArticleInfo {
  return { ...articleInfoOf(article, visitorId), content: '' }
}

export function articleCardOf({ articleId, userId, title, coverImage, topicIds, isDeleted }: Readonly<Article>, visitorId?: string): ArticleCard {
  const author = authorOf(userId)
  return {
    group: 'article',
    articleId,
    userId,
    userName: author.userName,
    avatarUrl: author.avatarUrl,
    coverImage: coverImage.mediaUrl,
    width: coverImage.width,
    height: coverImage.height,
    title,
    content: '',
    topicNames: topicNames(topicIds),
    addr: '',
    praiseCount: likes.of(articleType, articleId).length,
    isPraise: likes.has(visitorId, articleType, articleId) ? 1 : 0,
    isDelete: isDeleted ? 1 : 0,
  }
}

addKind(articleType, (id, visitorId) => {
  const article = articles.get(id)
  if (!article) return
  const { userId, coverImage, title } = article
  return { userId, coverImage: coverImage.mediaUrl, coverText: title, ext: { articleInfo: { id } }, isVisible: isVisible(article, visitorId) }
})
