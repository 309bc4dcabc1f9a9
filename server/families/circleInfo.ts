import { circles, membersOf, type Circle } from '../circles.ts'
import { page, type Family } from '../family.ts'
import { tally } from '../gathered.ts'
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
    const seen = posts.all().filter((post) => isVisible(post))
    const cited = tally(seen.flatMap(({ circleId, circleIds }) => [...new Set([circleId, ...circleIds])]))
    return circles.all().map(({ id, circleName }) => ({ id, circleName, citeCount: cited.get(id) ?? 0 }))
  },
} satisfies Family

function rowOf(circle: Readonly<Circle>) {
  const { id, circleName, coverImage, brief } = circle
  const members = membersOf(id)
  const userList = members.slice(0, shownMembers).map((member) => ({ avatarUrl: authorOf(member.userId).avatarUrl }))
  return { id, circleName, coverImage, brief, joinCount: members.length, userList }
}
