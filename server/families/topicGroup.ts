import { page, type Family } from '../family.ts'
import { topicGroups } from '../topics.ts'

export default {
  selctList: ({ input }) => page(topicGroups.all(), input),
} satisfies Family
