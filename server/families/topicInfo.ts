import { articles } from '../articles.ts'
import { page, type Family } from '../family.ts'
import { isVisible, posts } from '../posts.ts'
import { topics } from '../topics.ts'

export default {
  /** The hot topics: those that most posts and articles carry. */
  recList({ input }) {
    const cited = new Map<string, number>()
    for (const item of [...posts.all(), ...articles.all()].filter((each) => isVisible(each))) {
      for (const id of item.topicIds) cited.set(id, (cited.get(id) ?? 0) + 1)
    }
    const hot = topics.all().map((topic) => ({ ...topic, citeCount: cited.get(topic.topicId) ?? 0 }))
    return page(hot.sort((one, other) => other.citeCount - one.citeCount), input)
  },
} satisfies Family
