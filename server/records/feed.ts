import type { Input } from '../family.ts'
import { articles, type Article } from './articles.ts'
import { posts, type Post } from './posts.ts'
import { isVisible } from './visibility.ts'

/** So many posts and articles lie before a place of the feed. Both tables only grow at their end, so that stays as it is. */
interface Place {
  ofPosts: number
  ofArticles: number
}

/** Where each page of a visitor's feed began, so that the next one goes on there, whatever was posted or deleted since. */
const places = new Map<string, Place[]>()
const mostReaders = 1000

/** Posts and articles, the latest first, from one place on: only what is shown is looked at. */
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
