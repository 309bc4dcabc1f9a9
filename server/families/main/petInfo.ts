import type { PetInfo } from '../../../src/api/pet.ts'
import type { PetPhoto } from '../../../src/api/petFeed.ts'
import { meant, page, refuseUnless, type Family, type Input } from '../../family.ts'
import { diary, diaryOf } from '../../records/diary.ts'
import { feedings, foodOf } from '../../records/feedings.ts'
import { petInfoOf, petOf, pets, petsOf, type Pet } from '../../records/pets.ts'
import { postsAbout } from '../../records/posts.ts'
import { userOf, users } from '../../records/users.ts'
import { madeBefore } from '../../repeats.ts'
import { newGuid, newId } from '../../tables.ts'
import { now, timeText, today } from '../../times.ts'

const feedingGrams = 100
const heaviestGrams = 100_000

export default {
  list: ({ userId }): { list: PetInfo[] } => ({ list: petsOf(userId) }),
  detail: ({ input }): PetInfo => petInfoOf(petOf(input.text('id'))),

  add({ input, userId }): void {
    const told = { userId, ...toldOf(input), petType: input.number('petType', 1) }
    if (madeBefore(pets.all(), told)) return
    const lastNumber = Number(pets.all().at(-1)?.idNumber ?? 100_000)
    pets.put({ ...told, petId: newGuid(), profiles: '', idNumber: String(lastNumber + 1) })
  },
  update({ input, userId }): void {
    pets.put({ ...ownPet(input.text('petId'), userId), ...toldOf(input), profiles: input.text('profiles') })
  },
  /** Deletes a pet and its diary. */
  delete({ input, userId }): void {
    const { petId } = ownPet(input.text('id'), userId)
    for (const { id } of diaryOf(petId, userId)) diary.remove(id)
    pets.remove(petId)
  },

  /** Feeds a pet. Returns how much food the pet has received so far, in grams. */
  feedV2({ input, userId }): number {
    const { petId } = petOf(input.text('petId'))
    const feeder = userOf(userId)
    users.put({ ...feeder, charm: feeder.charm + feedingGrams })
    feedings.put({ id: newId(), userId, petId, grams: feedingGrams, createDate: now() })
    return foodOf(petId)
  },

  /** Returns the pictures and videos from a pet's posts and diary, the latest first. */
  photoListV2({ input, visitorId }): PetPhoto[] {
    const petId = input.text('petId')
    const sources = [
      ...postsAbout(petId, visitorId).map(({ dynamicId, createDate, type, media }) => ({
        busType: '1' as const, busId: dynamicId, date: timeText(createDate), isVideo: type === '3', media,
      })),
      ...diaryOf(petId, visitorId).map(({ id, recordDate, imageList, videoList }) => ({
        busType: '2' as const, busId: id, date: recordDate, isVideo: videoList.length > 0, media: [...imageList, ...videoList],
      })),
    ]
    sources.sort((one, other) => other.date.localeCompare(one.date))
    return page(sources.flatMap(({ busType, busId, isVideo, media }) => media.map((item) => ({ ...item, busType, busId, type: isVideo ? '2' : '1' }))), input)
  },
} satisfies Family

const ownPet = (petId: string, userId: string): Readonly<Pet> => meant(petOf(petId), (pet) => pet.userId === userId, '只能修改自己的宠物')

/** Reads and checks the form in which the owner describes a pet. */
function toldOf(input: Input): Omit<Pet, 'petId' | 'userId' | 'petType' | 'profiles' | 'idNumber'> {
  const pet = {
    avatarUrl: input.text('avatarUrl'),
    petName: input.text('petName'),
    varietyType: input.text('varietyType'),
    sex: input.number('sex'),
    isSterilization: input.text('isSterilization', '2'),
    isMarried: input.text('isMarried') === '1' ? ('1' as const) : ('0' as const),
    birthDate: dayOf(input.text('birthDate')),
    homeDate: dayOf(input.text('homeDate')),
    weight: Math.round(input.number('weight')),
  }
  refuseUnless(pet.avatarUrl && pet.petName && pet.varietyType, '宠物资料不完整')
  refuseUnless(pet.weight > 0 && pet.weight <= heaviestGrams, '请填写正确的体重')
  refuseUnless(pet.birthDate <= pet.homeDate, '到家日期不能早于出生日期')
  refuseUnless(pet.homeDate <= today(), '日期不能晚于今天')
  return pet
}

/** Returns a date as "yyyy-MM-dd". The month and the day of the input can have one digit. */
function dayOf(text: string): string {
  const parts = /^(\d{4})-(\d{1,2})-(\d{1,2})/.exec(text)
  refuseUnless(parts, '请填写正确的日期')
  return parts.slice(1, 4).map((part) => part.padStart(2, '0')).join('-')
}
