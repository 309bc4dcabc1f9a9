import { moveCans } from '../records/cans.ts'
import { follows } from '../records/follows.ts'
import { pets as petTable } from '../records/pets.ts'
import { newUser, users } from '../records/users.ts'
import { timeText } from '../times.ts'
import { morePictures, picture } from './album.ts'
import { between, chance, day, present, shuffled } from './chance.ts'
import { idOf, userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'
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
      bgImg: backgroundOf(name),
      mobile: `138000000${String(index + 1).padStart(2, '0')}`,
      charm,
      province: place[0],
      city: place[1],
      country: '中国',
      createDate: present - between(200, 900) * day,
    })
    earnCans(userIdOf(name), charm)
  }

  for (const [index, [avatar, [owner, petName, petType, varietyType, sex, weight, age, atHome, profiles]]] of Object.entries(pets).entries()) {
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
      weight,
      profiles,
      idNumber: String(100_001 + index),
    })
  }

  // People with more charm usually get more followers.
  const made = names.flatMap((name) => {
    const known = shuffled(names).sort((one, other) => people[other].charm * between(1, 9) - people[one].charm * between(1, 9))
    return known.filter((each) => each !== name).slice(0, between(6, 16)).map((other) => ({
      id: idOf('follow', `${name} ${other}`),
      userId: userIdOf(name),
      toId: userIdOf(other),
      toType: 1,
      createDate: Math.floor(present - chance() ** 2 * 150 * day),
    }))
  })
  for (const follow of made.sort((one, other) => one.createDate - other.createDate)) follows.put(follow)
}

/** Adds cans to a user's balance in four steps. The last step was yesterday. */
function earnCans(userId: string, grams: number): void {
  const reasons = ['新人礼包', '优质内容奖励', '活动奖励', '年末礼物']
  const share = Math.floor(grams / reasons.length)
  for (const [index, remark] of reasons.entries()) {
    moveCans(userId, index ? share : grams - share * (reasons.length - 1), remark, present - (reasons.length - index) ** 2 * day)
  }
}

/** Returns the URL of a wide picture of the user's pet, or an empty text if there is no such picture. */
function backgroundOf(name: Name): string {
  const [avatar] = Object.entries(pets).find(([, [owner]]) => owner === name) ?? []
  return (avatar && morePictures(avatar, 20).find(({ width, height }) => width > height)?.mediaUrl) ?? ''
}
