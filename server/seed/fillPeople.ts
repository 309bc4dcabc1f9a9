import { follows } from '../follows.ts'
import { pets as petTable } from '../pets.ts'
import { timeText } from '../times.ts'
import { newUser, users } from '../users.ts'
import { picture } from './album.ts'
import { after, between, day, present, shuffled } from './chance.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { people } from './people.ts'
import { pets } from './pets.ts'

export function seedPeople(): void {
  for (const [index, name] of names.entries()) {
    const { name: userName, avatar, sex, place, motto, charm, isCertified } = people[name]
    users.put({
      ...newUser({ userName, avatarUrl: picture(avatar).mediaUrl }),
      userId: userIdOf(name),
      userNum: 100_001 + index,
      spreadCode: (100_001 + index).toString(36).toUpperCase(),
      approve: isCertified ? 1 : 0,
      sex,
      profiles: motto,
      mobile: `138000000${String(index + 1).padStart(2, '0')}`,
      charm,
      canNumber: Math.floor(charm / 3),
      province: place[0],
      city: place[1],
      country: '中国',
      createDate: present - between(200, 900) * day,
    })
  }

  for (const [avatar, [owner, petName, petType, varietyType, sex, weight, age, atHome, profiles]] of Object.entries(pets)) {
    const [birth, home] = [present - age * day, present - atHome * day]
    petTable.put({
      petId: idOf('pet', avatar),
      userId: userIdOf(owner),
      avatarUrl: picture(avatar).mediaUrl,
      petName,
      petType,
      varietyType,
      sex,
      isSterilization: petType === 3 ? '2' : age > 300 ? '1' : '0',
      isMarried: 0,
      birthDate: timeText(birth).slice(0, 10),
      homeDate: timeText(home).slice(0, 10),
      birthDateStr: lasting(age),
      homeDateStr: `到家${atHome}天`,
      weight,
      profiles,
      foodNumber: between(0, 60) * 50,
      zodiac: zodiacOf(new Date(birth * 1000)),
      idNumber: '',
    })
  }

  // Well-known people have more followers, and whoever is followed often follows back.
  for (const name of names) {
    const known = shuffled(names).sort((one, other) => people[other].charm * between(1, 9) - people[one].charm * between(1, 9))
    for (const other of known.filter((each) => each !== name).slice(0, between(6, 16))) {
      follows.put({
        id: idOf('follow', `${name} ${other}`),
        userId: userIdOf(name),
        toId: userIdOf(other),
        toType: 1,
        createDate: after(present - 150 * day, 150),
      })
    }
  }
}

function lasting(days: number): string {
  const [years, months] = [Math.floor(days / 365), Math.floor((days % 365) / 30)]
  return `${years ? `${years}岁` : ''}${months ? `${months}个月` : ''}`
}

const signs = [
  [120, '摩羯座'],
  [219, '水瓶座'],
  [321, '双鱼座'],
  [420, '白羊座'],
  [521, '金牛座'],
  [622, '双子座'],
  [723, '巨蟹座'],
  [823, '狮子座'],
  [923, '处女座'],
  [1024, '天秤座'],
  [1123, '天蝎座'],
  [1222, '射手座'],
] as const

function zodiacOf(date: Date): string {
  const place = (date.getMonth() + 1) * 100 + date.getDate()
  return signs.find(([end]) => place < end)?.[1] ?? '摩羯座'
}
