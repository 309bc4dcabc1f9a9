import { delay } from '@/utils/delay'
import { randomCN, randomId, randomImg, randomInt } from '@/utils/mock'
import type { PetInfo } from './pet'
import type { NearbyUser } from './user'

/** Returns ten made-up users after a random delay. */
export async function sampleUsers(): Promise<NearbyUser[]> {
  await delay(randomInt(100, 3000))
  return some(10, () => ({
    userId: randomId(),
    userName: randomCN(randomInt(2, 8)),
    avatarUrl: randomImg(),
    sex: randomInt(1, 2),
    profiles: randomCN(randomInt(0, 16)),
    distance: randomInt(0, 2000),
    petList: some(randomInt(0, 4), samplePet),
  }))
}

function samplePet(): PetInfo {
  return {
    petId: randomId(),
    petName: randomCN(2),
    foodNumber: randomInt(0, 5000),
    isSterilization: String(randomInt(0, 2)),
    sex: randomInt(1, 2),
    userId: '', avatarUrl: randomImg(), petType: 1, varietyType: '英国短毛猫', isMarried: 0, weight: 4000, profiles: '',
    birthDate: '2020-05-01', birthDateStr: '2020年5月', homeDate: '2020-08-01', homeDateStr: '2020年8月', zodiac: '金牛座', idNumber: '',
  }
}

function some<Item>(count: number, make: () => Item): Item[] {
  return Array.from({ length: count }, make)
}
