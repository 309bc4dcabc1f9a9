import { activities as activityTable, guests } from '../records/activities.ts'
import { topicGroups, topics as topicTable } from '../records/topics.ts'
import { activities } from './activities.ts'
import { picture } from './album.ts'
import { between, recently, shuffled } from './chance.ts'
import { seedCircles } from './fillCircles.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { posts } from './posts.ts'
import { stories } from './stories.ts'
import { groups, topics } from './topics.ts'

/** Creates the topics with their categories, the circles and the activities. */
export function seedRooms(): void {
  for (const [name, cover] of Object.entries(groups)) topicGroups.put({ id: idOf('group', name), name, coverImg: picture(cover).mediaUrl })

  for (const [topicName, [group, author, brief]] of Object.entries(topics)) {
    const cover = [...posts, ...stories.map(({ row }) => row)].find((row) => row[3]?.split(' ').includes(topicName))?.[1].split(' ')[0]
    topicTable.put({
      topicId: idOf('topic', topicName),
      topicName,
      coverImage: cover ? picture(cover).mediaUrl : '',
      brief,
      groupId: idOf('group', group),
      userId: userIdOf(author),
    })
  }

  seedCircles()

  const dated = activities.map((activity) => ({ ...activity, createDate: recently(30) })).sort((one, other) => one.createDate - other.createDate)
  for (const { host, cover, title, content, topics: named, place, createDate } of dated) {
    const activityId = idOf('activity', title)
    activityTable.put({
      activityId,
      userId: userIdOf(host),
      title,
      content,
      coverImage: picture(cover).mediaUrl,
      topicIds: named.map((topic) => idOf('topic', topic)),
      addr: place,
      createDate,
    })
    for (const name of shuffled(names).slice(0, between(5, 18))) guests.put({ activityId, userId: userIdOf(name) })
  }
}
