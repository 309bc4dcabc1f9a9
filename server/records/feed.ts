import type { Input } from '../family.ts'
import { articles, type Article } from './articles.ts'
import { posts, type Post } from './posts.ts'
import { isVisible } from './visibility.ts'

/** A position in the feed: the number of older posts and of older articles, because new posts and articles don't change these numbers. */
interface Place {
  ofPosts: number
  ofArticles: number
}

/**
 * For each reader, the positions at which the pages of the feed begin. With them, the next page continues where the previous page ended, even
 * if something was posted or deleted meanwhile. All guests count as one reader.
 */
const places = new Map<string, Place[]>()
const mostReaders = 1000

/** Returns one page of posts and articles, the latest first. Reads only as many rows as necessary, because the tables can be long. */
export function feedPage(input: Input, visitorId = ''): (Readonly<Post> | Readonly<Article>)[] {
  const [allPosts, allArticles] = [posts.all(), articles.all()]
  const pageNo = Math.max(input.number('pageNo', 1), 1)
  const size = Math.min(Math.max(input.number('pageSize', 10), 1), 100)
  const reader = `${visitorId} ${size}`
  const begins = (pageNo > 1 && places.get(reader)) || [{ ofPosts: allPosts.length, ofArticles: allArticles.length }]
  if (places.size >= mostReaders) places.clear()
  places.set(reader, begins)

  for (let number = Math.min(pageNo, begins.length); ; number++) {
    let { ofPosts, ofArticles } = begins[number - 1] ?? { ofPosts: 0, ofArticles: 0 }
    const rows = []
    while (ofPosts + ofArticles > 0 && rows.length < size) {
      const [post, article] = [allPosts[ofPosts - 1], allArticles[ofArticles - 1]]
      const isPost = post && !(article && article.createDate >= post.createDate)
      const entry = isPost ? post : article
      if (isPost) ofPosts--
      else ofArticles--
      if (entry && isVisible(entry, visitorId)) rows.push(entry)
    }
    begins[number] = { ofPosts, ofArticles }
    if (number >= pageNo) return rows
    if (ofPosts + ofArticles === 0) return []
  }
}
