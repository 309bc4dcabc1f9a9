import type { UserFace } from '../../src/api/face.ts'
import type { SentStar } from '../../src/api/imStar.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** A picture that a user has saved as a sticker. The sticker with the highest `sortNo` is shown first. */
interface Face extends UserFace {
  userId: string
  sortNo: number
}

export const faces = table<Face>('userFace', (face) => face.id)
export const facesOf = gathered(faces, (face) => face.userId)

/** The messages, pictures and other items that users have saved from their chats. */
export const chatStars = table<SentStar & { userId: string }>('userImStar', (star) => star.id)
export const chatStarsOf = gathered(chatStars, (star) => star.userId)
