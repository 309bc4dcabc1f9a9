import { page, type Family } from '../../family.ts'
import { groupRowOf, groups } from '../../groups.ts'

export default {
  myList({ input, userId }) {
    const own = groups.all().filter(({ name, userIds }) => userIds.includes(userId) && name.includes(input.text('keyword')))
    return page(own, input).map(groupRowOf)
  },
} satisfies Family
