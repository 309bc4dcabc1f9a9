import type { PetFeedLog } from '../../../src/api/feedLog.ts'
import type { UserRow } from '../../../src/api/user.ts'
import { page, type Family } from '../../family.ts'
import { feedingsBy, feedingsOf, type Feeding } from '../../records/feedings.ts'
import { pets, petsOf } from '../../records/pets.ts'
import { authorOf } from '../../records/users.ts'
import { timeText } from '../../times.ts'

const mostFeeders = 20

export default {
  /** Returns up to 20 users who have fed a pet, the latest first. Nobody is listed twice. */
  getByPetIdFeedLog({ input }): Pick<UserRow, 'userId' | 'avatarUrl'>[] {
    const latest = feedingsOf(input.text('petId')).toReversed()
    const feeders = [...new Set(latest.map((feeding) => feeding.userId))].slice(0, mostFeeders)
    return feeders.map((userId) => ({ userId, avatarUrl: authorOf(userId).avatarUrl }))
  },

  /** Returns the food that the user has given to pets (`type` 1), or the food that the user's own pets have received (`type` 2). */
  getFeedLog({ input, userId }): PetFeedLog[] {
    const received = (): readonly Feeding[] => petsOf(userId).flatMap((pet) => feedingsOf(pet.petId))
    const log = input.text('type') === '2' ? received() : feedingsBy(userId).filter(({ petId }) => pets.get(petId))
    const latest = [...log].sort((one, other) => other.createDate - one.createDate)
    return page(latest, input).map(({ id, petId, grams, createDate, ...feeding }) => {
      const [pet, feeder] = [pets.get(petId), authorOf(feeding.userId)]
      return {
        id, petId, petName: pet?.petName ?? '', petAvatarUrl: pet?.avatarUrl ?? '',
        foodNumber: grams, createDate: timeText(createDate), userName: feeder.userName, userAvatarUrl: feeder.avatarUrl,
      }
    })
  },
} satisfies Family
