import type { TopicInfo, TopicRow } from '../../../src/api/topic.ts'
import { page, refuse, refuseUnless, type Family, type Input } from '../../family.ts'
import { articlesOf, articlesOn } from '../../records/articles.ts'
import { postsOf, postsOn } from '../../records/posts.ts'
import { topicJoins, topics, topicsNamed, type Topic, type TopicJoin } from '../../records/topics.ts'
import { isVisible, visibleOf } from '../../records/visibility.ts'
import { newGuid, newId, table } from '../../tables.ts'

const longestName = 30
const hotCount = 10
const shownPictures = 3

/** The drafts of topics. A user has at most one draft. */
const drafts = table<Pick<Topic, 'topicId' | 'topicName' | 'coverImage' | 'brief' | 'userId'>>('topicDraft', (draft) => draft.userId)

export default {
  recList: ({ input }): TopicRow[] => page(hottest(), input),
  topHotList: ({ input }): TopicRow[] => page(hottest(), input),
  /** Returns the popular topics without the first ten, which the app shows in another list. */
  recommendList: ({ input, visitorId }): TopicRow[] =>
    page(hottest().slice(hotCount), input).map((topic) => {
      const pictures = visibleOf(postsOn(topic.topicId), visitorId).flatMap(({ media }) => media[0]?.smallUrl ?? [])
      return { ...topic, imageList: pictures.slice(0, shownPictures) }
    }),
  alllist: (): TopicInfo[] => [...topics.all()],
  list({ input }): { list: TopicRow[] } {
    return { list: page(hottest().filter((topic) => topic.topicName.includes(input.text('topicName'))), input) }
  },

  myCreate: ({ input, userId }): TopicInfo[] => page(topics.all().filter((topic) => topic.userId === userId).toReversed(), input),

  getGroupIdList: ({ input }): TopicInfo[] => page(topics.all().filter((topic) => topic.groupId === input.text('id')), input),

  search({ input }): TopicInfo[] {
    const words = input.text('keyWords').trim().toLowerCase()
    return page(words ? topics.all().filter((topic) => topic.topicName.toLowerCase().includes(words)) : [], input)
  },

  /** Returns the topics of a user's posts and articles. */
  userUseList({ input, visitorId }): TopicInfo[] {
    const userId = input.text('id')
    return topicsNamed([...new Set([...postsOf(userId, visitorId), ...articlesOf(userId, visitorId)].flatMap(({ topicIds }) => topicIds))])
  },

  getUserById({ input, visitorId = '' }): TopicRow {
    const topic = hottest().find(({ topicId }) => topicId === input.text('topicId')) ?? refuse('该话题不存在')
    return { ...topic, id: joinOf(topic.topicId, visitorId)?.id ?? '' }
  },
  userJoinTopicList({ input }): TopicRow[] {
    const joined = new Set(topicJoins.all().filter((join) => join.userId === input.text('id')).map((join) => join.topicId))
    return page(hottest().filter((topic) => joined.has(topic.topicId)), input)
  },
  joinTopicV2({ input, userId }): { id: string } {
    const { topicId } = topics.get(input.text('id')) ?? refuse('该话题不存在')
    const { id } = joinOf(topicId, userId) ?? topicJoins.put({ id: newId(), topicId, userId })
    return { id }
  },
  cancelJoinTopicV2({ input, userId }): void {
    const join = topicJoins.get(input.text('id'))
    refuseUnless(!join || join.userId === userId, '只能退出自己加入的话题')
    if (join) topicJoins.remove(join.id)
  },

  /** Returns the topic with this name. Creates the topic if it doesn't exist. */
  add({ input, userId }): TopicInfo {
    const made = topicIn(input)
    refuseUnless(made.topicName, '请输入话题名称')
    const known = topics.all().find((topic) => topic.topicName === made.topicName)
    return known ?? topics.put({ ...made, topicId: newGuid(), groupId: '', userId })
  },
  addDraft: ({ input, userId }): void => void drafts.put({ ...topicIn(input), topicId: input.text('topicId') || newGuid(), userId }),
  getDraftByUser: ({ userId }): Partial<TopicRow> | null => drafts.get(userId) ?? null,
} satisfies Family

/** Returns all topics. Topics with many posts and articles come first. */
function hottest(): TopicRow[] {
  const citeCount = (id: string): number => [...postsOn(id), ...articlesOn(id)].filter((item) => isVisible(item)).length
  const rows = topics.all().map(({ topicId, topicName, coverImage, brief }) => ({ topicId, topicName, coverImage, brief, citeCount: citeCount(topicId), imageList: [] }))
  return rows.sort((one, other) => other.citeCount - one.citeCount)
}

function joinOf(topicId: string, userId: string): Readonly<TopicJoin> | undefined {
  return topicJoins.all().find((join) => join.topicId === topicId && join.userId === userId)
}

function topicIn(input: Input): Pick<Topic, 'topicName' | 'coverImage' | 'brief'> {
  const topicName = input.text('topicName').trim()
  refuseUnless(topicName.length <= longestName, `话题名称不能超过${longestName}个字`)
  return { topicName, coverImage: input.text('coverImage'), brief: input.text('brief') }
}
