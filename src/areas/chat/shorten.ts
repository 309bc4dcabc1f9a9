/** A long title keeps its beginning and its last four letters. */
export function shorten(title: string, { from, head }: { from: number; head: number }): string {
  return title.length > from ? `${title.slice(0, head)}…${title.slice(-4)}` : title
}
