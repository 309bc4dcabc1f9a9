import { give } from '../records/gifts.ts'
import { noteInvite } from '../records/invites.ts'
import { userOf, users } from '../records/users.ts'
import { between, chance, day, present, recently, shuffled } from './chance.ts'
import { allPendants, gifts } from './gifts.ts'
import { userIdOf } from './ids.ts'
import { names } from './names.ts'
import { people } from './people.ts'

/** Creates recent gifts and invitations. Gives some users a pendant. */
export function seedGifts(): void {
  const given = names.flatMap((name) => {
    const friends = shuffled(names).filter((each) => each !== name).sort((one, other) => people[other].charm - people[one].charm)
    return Array.from({ length: between(2, 9) }, () => ({
      from: userIdOf(name),
      to: userIdOf(friends[Math.floor(chance() ** 2 * friends.length)] ?? 'linxia'),
      time: recently(12),
    }))
  })
  for (const { from, to, time } of given.sort((one, other) => one.time - other.time)) {
    const affordable = gifts.filter(({ canNumber }) => canNumber < userOf(from).canNumber / 4)
    const gift = affordable[between(0, affordable.length - 1)]
    if (gift) give(gift, from, to, time)
  }

  // Everybody except the first user was invited by one of the first five users.
  for (const [index, name] of names.entries()) {
    const inviter = names[Math.floor(chance() ** 2 * Math.min(index, 5))]
    if (index && inviter) noteInvite(userIdOf(name), userIdOf(inviter), present - (names.length - index) * day)
  }

  const wearers = shuffled(names)
  for (const [index, { iconUrl: pendent }] of allPendants.entries()) users.put({ ...userOf(userIdOf(wearers[index] ?? 'linxia')), pendent })
}
