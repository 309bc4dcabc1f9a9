import { visits } from '../records/visits.ts'
import { between, recently, shuffled } from './chance.ts'
import { userIdOf } from './ids.ts'
import { names } from './names.ts'

/** Creates recent visits to the users' profile pages. */
export function seedVisits(): void {
  const looks = names.flatMap((name) =>
    shuffled(names.filter((other) => other !== name))
      .slice(0, between(5, 18))
      .map((visitor) => ({ userId: userIdOf(name), visitorId: userIdOf(visitor), createDate: recently(20) })),
  )
  for (const look of looks.sort((one, other) => one.createDate - other.createDate)) visits.put(look)
}
