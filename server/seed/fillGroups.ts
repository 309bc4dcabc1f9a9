import { groups } from '../groups.ts'
import { posts, postsOf } from '../posts.ts'
import { picture } from './album.ts'
import { between, shuffled } from './chance.ts'
import { idOf, userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'

const chats: [name: string, owner: Name, avatar: string][] = [
  ['橘猫减肥互助群', 'linxia', 'buding-studio-square'],
  ['早上七点公园见', 'laozhou', 'jimao-park-square'],
  ['短腿也要跑起来', 'shiyu', 'duanduan-studio-square'],
  ['今天做什么饭', 'chenma', 'juanjuan-meal-square'],
  ['周末带狗去哪儿', 'dalong', 'erha-mountain-square'],
  ['拍猫交流群', 'abu', 'lantian-studio-square'],
]

/** Group chats, each linked to its owner's latest post. */
export function seedGroups(): void {
  for (const [name, owner, avatar] of chats) {
    const id = idOf('userGroup', name)
    const members = shuffled(names.filter((each) => each !== owner)).slice(0, between(12, 34))
    groups.put({ id, name, avatar: picture(avatar).mediaUrl, userId: userIdOf(owner), userIds: [owner, ...members].map(userIdOf) })
    const [latest] = postsOf(userIdOf(owner))
    if (latest) posts.put({ ...latest, groupId: id })
  }
}
