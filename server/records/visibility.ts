/** Published content. Deleted content stays in its table, so that collections can show it as deleted. */
interface Published {
  userId: string
  isCheck: string
  isDeleted: boolean
}

/** Returns true if the visitor may see some content. If the content hasn't passed the review, only its author may see it. */
export function isVisible({ isDeleted, isCheck, userId }: Published, visitorId?: string): boolean {
  return !isDeleted && (isCheck === '1' || userId === visitorId)
}

/** Returns the rows that the visitor may see, in reverse order. */
export function visibleOf<Row extends Published>(rows: readonly Row[], visitorId?: string): Row[] {
  return rows.filter((row) => isVisible(row, visitorId)).reverse()
}
