import { newUser, users } from '../records/users.ts'
import { picture } from './album.ts'
import { day, present } from './chance.ts'
import { pets } from './pets.ts'

const firstNames = '晴晴 阿树 半糖 初七 老徐 小鹿 阿宁 一禾 木木 大刘 桃子 小雨 阿航 七月 安安 老陈 子墨 悠悠 阿川 米粒 小方 青青 阿岳'.split(' ')
const lastNames = '养猫中 爱散步 和大橘 和小白 家有二宝 新手上路 不加糖 在路上 的周末 和毛球 会做饭 早睡早起 爱拍照 和奶茶 的阳台 在南京 慢半拍 和团子 想养狗 不熬夜'.split(' ')

export const crowdIds = Array.from({ length: firstNames.length * lastNames.length }, (_, place) => String(20_001 + place))

/** Creates more members for large groups and circles. These users write nothing, and nobody can log in as one of them. */
export function seedCrowd(): void {
  const avatars = Object.keys(pets)
  const userNames = lastNames.flatMap((last) => firstNames.map((first) => first + last))
  for (const [place, userId] of crowdIds.entries()) {
    const avatarUrl = picture(avatars[(place * 7) % avatars.length] ?? '').mediaUrl
    users.put({ ...newUser({ userName: userNames[place] ?? '', avatarUrl }), userId, createDate: present - (500 - place) * day })
  }
}
