import type { BindNote } from '../../../src/api/group.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { groupFor } from '../../records/members.ts'
import { postInfoOf, posts, postsOf } from '../../records/posts.ts'

export default {
  /** Returns the user's posts. `state` is "1" for the posts that are linked to this group. */
  byIdList({ input, userId }): BindNote[] {
    const group = groupFor('manager', input.text('id'), userId)
    return page(postsOf(userId, userId), input).map((post) => {
      const { dynamicId, coverImage, content, praiseCount, starCount, commentCount } = postInfoOf(post, userId)
      return { dynamicId, coverImage, content, praiseCount, starCount, commentCount, state: post.groupId === group.id ? '1' : '0' }
    })
  },

  /** Links a post to the group or removes the link. A post can be linked to one group only. */
  upState({ input, userId }): void {
    const group = groupFor('manager', input.text('id'), userId)
    const post = posts.get(input.text('dynamicId'))
    refuseUnless(post?.userId === userId, '只能关联自己的动态')
    const isLinked = post.groupId === group.id
    if (isLinked !== Boolean(input.number('state'))) posts.put({ ...post, groupId: isLinked ? '' : group.id })
  },
} satisfies Family
