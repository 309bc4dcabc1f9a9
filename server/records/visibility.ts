/** Published content. Deleted content stays stored, so that collections can show it as deleted and the pages of lists don't shift. */
interface Published {
  userId: string
  isCheck: string
  isDeleted: boolean
}

/** Returns whether the visitor may see some content. Until it has passed the review, only its author may. */
export function isVisible({ isDeleted, isCheck, userId }: Published, visitorId?: string): boolean {
  return !isDeleted && (isCheck === '1' || userId === visitorId)
}

/** Returns the rows that the visitor may see, the latest first. */
export function visibleOf<Row extends Published>(rows: readonly Row[], visitorId?: string): Row[] {
  return rows.filter((row) => isVisible(row, visitorId)).reverse()
}
