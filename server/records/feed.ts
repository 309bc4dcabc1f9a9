import type { Input } from '../family.ts'
import { articles, type Article } from './articles.ts'
import { posts, type Post } from './posts.ts'
import { isVisible } from './visibility.ts'

/** Posts and articles in the order of time. Both tables only grow at their end, so a place in the list stays what it is. */
let timeline: (Readonly<Post> | Readonly<Article>)[] = []
let merged: unknown[] = []

function entries() {
  const [some, others] = [posts.all(), articles.all()]
  const state = [some, some.length, others, others.length]
  if (state.some((part, place) => part !== merged[place])) {
    merged = state
    timeline = []
    let next = 0
    for (const post of some) {
      for (let article = others[next]; article && article.createDate < post.createDate; article = others[++next]) timeline.push(article)
      timeline.push(post)
    }
    timeline.push(...others.slice(next))
  }
  return timeline
}

/** Where each page of a visitor's feed began, so that the next one goes on there, whatever was posted or deleted since. */
const places = new Map<string, number[]>()
const mostReaders = 1000

/** The latest first, from one place on: only what is shown is looked at. */
export function feedPage(input: Input, visitorId = ''): (Readonly<Post> | Readonly<Article>)[] {
  const all = entries()
  const pageNo = Math.max(input.number('pageNo', 1), 1)
  const size = Math.min(Math.max(input.number('pageSize', 10), 1), 100)
  const reader = `${visitorId} ${size}`
  const begins = (pageNo > 1 && places.get(reader)) || [all.length]
  if (places.size >= mostReaders) places.clear()
  places.set(reader, begins)

  for (let number = Math.min(pageNo, begins.length); ; number++) {
    let place = begins[number - 1] ?? 0
    const rows = []
    while (place > 0 && rows.length < size) {
      const entry = all[--place]
      if (entry && isVisible(entry, visitorId)) rows.push(entry)
    }
    begins[number] = place
    if (number >= pageNo) return rows
    if (!place) return []
  }
}
