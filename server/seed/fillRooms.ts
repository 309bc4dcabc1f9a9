import { activities as activityTable, guests } from '../activities.ts'
import { circleMembers, circles as circleTable, circleSections } from '../circles.ts'
import { topicGroups, topics as topicTable } from '../topics.ts'
import { activities } from './activities.ts'
import { picture } from './album.ts'
import { after, between, day, present, recently, shuffled } from './chance.ts'
import { circles } from './circles.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { posts } from './posts.ts'
import { groups, topics } from './topics.ts'

/** Where people meet: topics, circles and activities. */
export function seedRooms(): void {
  for (const [name, cover] of Object.entries(groups)) topicGroups.put({ id: idOf('group', name), name, coverImg: picture(cover).mediaUrl })

  for (const [topicName, [group, author, brief]] of Object.entries(topics)) {
    const cover = posts.find((row) => row[3]?.split(' ').includes(topicName))?.[1].split(' ')[0]
    topicTable.put({
      topicId: idOf('topic', topicName),
      topicName,
      coverImage: cover ? picture(cover).mediaUrl : '',
      brief,
      groupId: idOf('group', group),
      userId: userIdOf(author),
    })
  }

  for (const [circleName, { group, owner, cover, brief, nickName, sections, asksFirst }] of Object.entries(circles)) {
    const id = idOf('circle', circleName)
    const createDate = present - between(150, 400) * day
    circleTable.put({
      id,
      circleName,
      coverImage: picture(cover).mediaUrl,
      bgImage: '',
      brief,
      nickName,
      isJoinAuth: asksFirst ? '1' : '0',
      noteRule: asksFirst ? '1' : '2',
      userId: userIdOf(owner),
      groupId: idOf('group', group),
      createDate,
    })
    for (const [index, moduleName] of sections.entries()) {
      circleSections.put({ id: idOf('section', `${circleName} ${moduleName}`), circleId: id, moduleName, sortNo: index + 1 })
    }
    const members = shuffled(names.filter((name) => name !== owner)).slice(0, between(8, 26))
    for (const [index, member] of [owner, ...members].entries()) {
      circleMembers.put({
        circleId: id,
        userId: userIdOf(member),
        vest: index === 0 ? '圈主' : index === 1 ? '管理员' : '成员',
        createDate: index ? after(createDate, 150) : createDate,
      })
    }
  }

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
