import { page, type Call } from '../family.ts'
import { gathered } from '../gathered.ts'
import { now } from '../times.ts'
import { articles, articleType, type Article } from './articles.ts'
import { mayPostIn, verdictsIn } from './circles.ts'
import { commentsOf } from './comments.ts'
import { likes } from './marks.ts'
import { posts, postType, type Post } from './posts.ts'
import { isVisible } from './visibility.ts'

type Entry = Readonly<Post> | Readonly<Article>

const postsNaming = gathered(posts, ({ circleId, circleIds }) => [circleId, ...circleIds])

/**
 * Returns whether a post belongs to a circle. This includes posts from outside the circle that name it as a theme, if their author may post
 * there.
 */
export function isPostIn(circleId: string, { circleId: home, circleIds, userId }: Readonly<Post>): boolean {
  return home === circleId || (circleIds.includes(circleId) && mayPostIn(circleId, userId))
}

/** Returns the posts of a circle that the visitor may see. */
export function postsIn(circleId: string, visitorId?: string): Readonly<Post>[] {
  const isShown = shownIn(circleId, visitorId)
  return postsNaming(circleId).filter((post) => isPostIn(circleId, post) && isShown(post))
}

export function articlesIn(circleId: string, visitorId?: string): Readonly<Article>[] {
  const isShown = shownIn(circleId, visitorId)
  return articles.all().filter((article) => article.circleId === circleId && isShown(article))
}

/** How many of the latest posts or articles are sorted by popularity. Older ones follow, sorted by time. */
const mostWeighed = 5000

/** Returns one page of a circle's posts or articles, sorted by popularity or by time. Pinned posts and articles come first. */
export function feedOf<Row extends Entry>({ input }: Call, entries: readonly Row[]): { entry: Row; isTop: 0 | 1 }[] {
  const [circleId, moduleId] = [input.text('id'), input.text('moduleId')]
  const weighedCount = ['t1.create_date', '1'].includes(input.text('sort')) ? 0 : mostWeighed
  const verdicts = verdictsIn(circleId)
  const weighed = entries
    .filter((entry) => !moduleId || entry.moduleId === moduleId)
    .toReversed()
    .map((entry, place) => ({ entry, weight: place < weighedCount ? heatOf(entry) : 0, pinned: verdicts.get(idOf(entry))?.createDate ?? 0 }))
    .sort((one, other) => other.pinned - one.pinned || other.weight - one.weight)
  return page(weighed, input).map(({ entry, pinned }) => ({ entry, isTop: pinned ? 1 : 0 }))
}

export function idOf(entry: Entry): string {
  return 'dynamicId' in entry ? entry.dynamicId : entry.articleId
}

function shownIn(circleId: string, visitorId?: string): (entry: Entry) => boolean {
  const verdicts = verdictsIn(circleId)
  return (entry) => isVisible(entry, visitorId) && !verdicts.get(idOf(entry))?.isHidden
}

/**
 * Returns the popularity of a post or an article. Likes and comments count less with every hour, so that new posts can be near the top even
 * without likes.
 */
function heatOf(entry: Entry): number {
  const item = ['dynamicId' in entry ? postType : articleType, idOf(entry)] as const
  const hours = Math.max(now() - entry.createDate, 0) / 3600
  return (likes.of(...item).length + commentsOf(...item).length + 1) / (hours + 0.1) ** 1.5
}
