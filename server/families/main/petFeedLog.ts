import type { PetFeedLog } from '../../../src/api/feedLog.ts'
import type { UserRow } from '../../../src/api/user.ts'
import { latest, page, type Family } from '../../family.ts'
import { feedings, feedingsOf } from '../../records/feedings.ts'
import { pets } from '../../records/pets.ts'
import { authorOf } from '../../records/users.ts'
import { timeText } from '../../times.ts'

const mostFeeders = 20

export default {
  /** Returns up to 20 users who have fed a pet, the latest first. Nobody is listed twice. */
  getByPetIdFeedLog({ input }): Pick<UserRow, 'userId' | 'avatarUrl'>[] {
    const feeders = new Set(feedingsOf(input.text('petId')).toReversed().map((feeding) => feeding.userId))
    return [...feeders].slice(0, mostFeeders).map((userId) => ({ userId, avatarUrl: authorOf(userId).avatarUrl }))
  },

  /** Returns the food that the user has given to pets (`type` 1), or the food that the user's own pets have received (`type` 2). */
  getFeedLog({ input, userId }): PetFeedLog[] {
    const isReceived = input.text('type') === '2'
    const log = latest(feedings.all(), (feeding) => {
      const pet = pets.get(feeding.petId)
      return !!pet && (isReceived ? pet : feeding).userId === userId
    })
    return page(log, input).map(({ id, petId, grams, createDate, ...feeding }) => {
      const [pet, feeder] = [pets.get(petId), authorOf(feeding.userId)]
      return {
        id, petId, petName: pet?.petName ?? '', petAvatarUrl: pet?.avatarUrl ?? '',
        foodNumber: grams, createDate: timeText(createDate), userName: feeder.userName, userAvatarUrl: feeder.avatarUrl,
      }
    })
  },
} satisfies Family
