import { seedArticles } from './fillArticles.ts'
import { seedGroups } from './fillGroups.ts'
import { seedPolls } from './fillPolls.ts'
import { seedPosts } from './fillPosts.ts'
import { seedPeople } from './fillPeople.ts'
import { seedRooms } from './fillRooms.ts'
import { seedTalk } from './fillTalk.ts'

/** The first world. It runs once, as one transaction, when the data folder is new. */
export function seed(): void {
  seedPeople()
  seedRooms()
  seedPosts()
  seedArticles()
  seedTalk()
  seedPolls()
  seedGroups()
}
