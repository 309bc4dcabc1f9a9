import { circles, membersOf, type Circle } from '../circles.ts'
import { page, type Family } from '../family.ts'
import { isVisible, posts } from '../posts.ts'
import { authorOf } from '../users.ts'

const hotCount = 3
const shownMembers = 5

export default {
  list: ({ input }) => page(circles.all(), input).map(rowOf),

  topHotList({ input }) {
    const hot = circles.all().toSorted((one, other) => membersOf(other.id).length - membersOf(one.id).length)
    return hot.slice(0, input.number('pageSize', hotCount)).map(rowOf)
  },

  listAll() {
    const cited = new Map<string, number>()
    for (const post of posts.all().filter((each) => isVisible(each))) {
      for (const id of new Set([post.circleId, ...post.circleIds])) cited.set(id, (cited.get(id) ?? 0) + 1)
    }
    return circles.all().map(({ id, circleName }) => ({ id, circleName, citeCount: cited.get(id) ?? 0 }))
  },
} satisfies Family

function rowOf(circle: Readonly<Circle>) {
  const { id, circleName, coverImage, brief } = circle
  const members = membersOf(id)
  const userList = members.slice(0, shownMembers).map((member) => ({ avatarUrl: authorOf(member.userId).avatarUrl }))
  return { id, circleName, coverImage, brief, joinCount: members.length, userList }
}
