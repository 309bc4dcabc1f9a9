import type { VoteInfo } from '../../src/api/vote.ts'
import { posts } from '../records/posts.ts'
import { votes } from '../records/votes.ts'
import { chance } from './chance.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { polls } from './polls.ts'

/** Adds the polls to their posts, with the votes of about half of the users. The first user hasn't voted yet. */
export function seedPolls(): void {
  for (const [name, [title, ...answers]] of Object.entries(polls)) {
    const post = posts.get(idOf('post', name))
    if (!post) throw new Error(`There is no post "${name}" for a poll`)
    const options = answers.map((content) => ({ id: idOf('option', `${name} ${content}`), content }))
    const voteInfo: VoteInfo = { type: answers.length === 2 ? '2' : '1', title, options }
    posts.put({ ...post, voteInfo })
    for (const voter of names.slice(1).filter((each) => userIdOf(each) !== post.userId && chance() > 0.5)) {
      const option = options[Math.floor(chance() ** 1.5 * options.length)]
      if (option) votes.put({ userId: userIdOf(voter), dynamicId: post.dynamicId, optionId: option.id })
    }
  }
}
