import { articles } from '../articles.ts'
import { page, refuseUnless, type Family } from '../family.ts'
import { tally } from '../gathered.ts'
import { isVisible, posts } from '../posts.ts'
import { newGuid } from '../records.ts'
import { topics } from '../topics.ts'

const longestName = 30

export default {
  /** The hot topics: those that most posts and articles carry. */
  recList({ input }) {
    const seen = [...posts.all(), ...articles.all()].filter((item) => isVisible(item))
    const cited = tally(seen.flatMap(({ topicIds }) => topicIds))
    const hot = topics.all().map((topic) => ({ ...topic, citeCount: cited.get(topic.topicId) ?? 0 }))
    return page(hot.sort((one, other) => other.citeCount - one.citeCount), input)
  },

  myCreate: ({ input, userId }) => page(topics.all().filter((topic) => topic.userId === userId).toReversed(), input),

  getGroupIdList: ({ input }) => page(topics.all().filter((topic) => topic.groupId === input.text('id')), input),

  search({ input }) {
    const words = input.text('keyWords').trim().toLowerCase()
    return page(words ? topics.all().filter((topic) => topic.topicName.toLowerCase().includes(words)) : [], input)
  },

  /** A name that exists already gives its topic. */
  add({ input, userId }) {
    const topicName = input.text('topicName').trim()
    refuseUnless(topicName, '请输入话题名称')
    refuseUnless(topicName.length <= longestName, `话题名称不能超过${longestName}个字`)
    const known = topics.all().find((topic) => topic.topicName === topicName)
    const made = { coverImage: input.text('coverImage'), brief: input.text('brief'), groupId: '', userId }
    return known ?? topics.put({ topicId: newGuid(), topicName, ...made })
  },
} satisfies Family
