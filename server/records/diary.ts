import type { DiaryRow } from '../../src/api/diary.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { pets } from './pets.ts'

/** A stored diary record. When the record is sent to the app, `rowOf` adds the name and the picture of the pet. */
export type Entry = Omit<DiaryRow, 'petName' | 'petAvatarUrl'>

export const diary = table<Entry>('diary', (entry) => entry.id)

const byPet = gathered(diary, (entry) => entry.petId)
export const diaryBy = gathered(diary, (entry) => entry.userId)

/** Returns false for a private record of another user. */
export const isReadable = ({ scope, userId }: Readonly<Entry>, visitorId?: string): boolean => scope === 'public' || userId === visitorId

/** Returns a pet's records that the visitor may read, the latest first. */
export function diaryOf(petId: string, visitorId?: string): Readonly<Entry>[] {
  const readable = byPet(petId).filter((entry) => isReadable(entry, visitorId))
  // Times have no seconds. So `reverse` puts the newest of several records from the same minute first.
  return readable.reverse().sort((one, other) => other.recordDate.localeCompare(one.recordDate))
}

export function rowOf(entry: Readonly<Entry>): DiaryRow {
  const pet = pets.get(entry.petId)
  return { ...entry, petName: pet?.petName ?? '', petAvatarUrl: pet?.avatarUrl ?? '' }
}
