import type { TopicGroup } from '../../../src/api/topic.ts'
import { page, type Family } from '../../family.ts'
import { topicGroups } from '../../records/topics.ts'

export default {
  selctList: ({ input }): TopicGroup[] => page(topicGroups.all(), input),
} satisfies Family
