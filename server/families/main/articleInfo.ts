import type { ArticleInfo, EditedArticle } from '../../../src/api/article.ts'
import { meant, page, refuseUnless, type Call, type Family, type Input } from '../../family.ts'
import { textOf } from '../../html.ts'
import { articleInfoOf, articleRowOf, articles, articlesOf, type Article } from '../../records/articles.ts'
import { moveCans } from '../../records/cans.ts'
import { articlesIn, feedOf } from '../../records/circleFeed.ts'
import { mayPostIn, runsCircle } from '../../records/circles.ts'
import { topicsNamed } from '../../records/topics.ts'
import { userOf } from '../../records/users.ts'
import { isVisible, visibleOf } from '../../records/visibility.ts'
import { madeBefore, patienceWith } from '../../repeats.ts'
import { newGuid } from '../../tables.ts'
import { now } from '../../times.ts'

const summaryLength = 60

/** The reward for an article, in grams of cans. If you change it, also change the message in `src/pages/release/release-essay/`. */
const reward = 120

export default {
  getById: ({ input, visitorId }): ArticleInfo => articleInfoOf(seenArticle(input.text('id'), visitorId), visitorId),

  viewAddV2({ input, visitorId }): void {
    const article = seenArticle(input.text('id'), visitorId)
    articles.put({ ...article, visitCount: article.visitCount + 1 })
  },

  /** Type -1 means the recommended articles: the most read articles come first, and the first article is marked as pinned. */
  getCategoryList(call): ArticleInfo[] {
    const type = call.input.text('type', '-1')
    if (type !== '-1') return rows(call, (article) => article.category === type)
    const all = visibleOf(articles.all(), call.visitorId).sort((one, other) => other.visitCount - one.visitCount)
    return page(all, call.input).map((article) => ({ ...articleRowOf(article, call.visitorId), isTop: article === all[0] ? 1 : 0 }))
  },
  topicList: (call): ArticleInfo[] => rows(call, (article) => article.topicIds.includes(call.input.text('topicId'))),
  getByCircleIdList(call): ArticleInfo[] {
    const { input, visitorId } = call
    return feedOf(call, articlesIn(input.text('id'), visitorId)).map(({ entry, isTop }) => ({ ...articleRowOf(entry, visitorId), isTop }))
  },
  userList: ({ input, visitorId }): ArticleInfo[] => page(articlesOf(input.text('userId'), visitorId), input).map((article) => articleRowOf(article, visitorId)),

  add({ input, userId }): void {
    const [circleId, moduleId] = [input.text('circleId'), input.text('moduleId')]
    refuseUnless(mayPostIn(circleId, userId), '加入圈子后才能发布')
    const told = { userId, ...written(input), circleId, moduleId, isDeleted: false }
    if (madeBefore(articles.all(), told, patienceWith([told.coverImage]))) return
    articles.put({ ...told, articleId: newGuid(), author: '', sourceUrl: '', category: '', visitCount: 0, earned: reward, createDate: now(), isCheck: '1' })
    moveCans(userId, reward, '发布文章')
  },

  getByIdInfo({ input, userId }): EditedArticle {
    const { title, coverImage, content, topicIds } = ownArticle(input.text('id'), userId)
    return { title, coverImage: coverImage.mediaUrl, content, topicInfoList: topicsNamed(topicIds) }
  },

  update({ input, userId }): void {
    const article = ownArticle(input.text('articleId'), userId)
    const { coverImage, ...rest } = written(input)
    // The app sends an unchanged cover without its size, so the stored cover is kept.
    const isSameCover = coverImage.mediaUrl === article.coverImage.mediaUrl
    articles.put({ ...article, ...rest, coverImage: isSameCover ? article.coverImage : coverImage })
  },

  /**
   * Deletes articles. The owner and the administrators of a circle can delete all articles in it, not only their own. The reward is taken
   * back from the author, but never more than the author's balance.
   */
  delete({ input, userId }): void {
    for (const id of input.texts('ids')) {
      const article = seenArticle(id, userId)
      articles.put({ ...(runsCircle(article.circleId, userId) ? article : ownArticle(id, userId)), isDeleted: true })
      moveCans(article.userId, -Math.min(article.earned ?? 0, userOf(article.userId).canNumber), '文章已删除')
    }
  },
} satisfies Family

const seenArticle = (id: string, visitorId?: string): Readonly<Article> => meant(articles.get(id), (article) => isVisible(article, visitorId), '该文章已被删除')
const ownArticle = (id: string, userId: string): Readonly<Article> => meant(seenArticle(id, userId), (article) => article.userId === userId, '只能修改自己的文章')

function rows({ input, visitorId }: Call, isAsked: (article: Article) => boolean): ArticleInfo[] {
  return page(visibleOf(articles.all(), visitorId).filter(isAsked), input).map((article) => articleRowOf(article, visitorId))
}

function written(input: Input): Pick<Article, 'title' | 'content' | 'summary' | 'coverImage' | 'topicIds'> {
  const [title, content, cover] = [input.text('title').trim(), input.longText('content', 'article'), input.record('coverImage')]
  refuseUnless(title, '请填写标题')
  refuseUnless(content, '请填写内容')
  return {
    title,
    content,
    summary: textOf(content, summaryLength),
    coverImage: { mediaUrl: cover.text('mediaUrl'), width: cover.number('width'), height: cover.number('height') },
    topicIds: input.texts('topic'),
  }
}
