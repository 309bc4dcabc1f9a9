import { table } from './records.ts'

export interface Follow {
  id: string
  userId: string
  /** A user (`toType` 1) or a pet (2). */
  toId: string
  toType: number
  /** Seconds. */
  createDate: number
}

export const follows = table<Follow>('follow', (follow) => follow.id)

export function followOf(userId: string | undefined, toId: string, toType = 1): Readonly<Follow> | undefined {
  return follows.all().find((follow) => follow.userId === userId && follow.toId === toId && follow.toType === toType)
}
