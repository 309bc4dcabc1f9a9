/** What people publish. Deleted it stays, so that collections can say so and no page of a list moves. */
interface Published {
  userId: string
  isCheck: string
  isDeleted: boolean
}

/** What the operator didn't pass is there for its author alone. */
export function isVisible({ isDeleted, isCheck, userId }: Published, visitorId?: string): boolean {
  return !isDeleted && (isCheck === '1' || userId === visitorId)
}

/** What the visitor may see of it, the latest first. */
export function visibleOf<Row extends Published>(rows: readonly Row[], visitorId?: string): Row[] {
  return rows.filter((row) => isVisible(row, visitorId)).reverse()
}
