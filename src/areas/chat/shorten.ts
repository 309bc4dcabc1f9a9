/** If a title is longer than `from` characters, returns its first `head` and its last four characters, with "…" between them. */
export function shorten(title: string, { from, head }: { from: number; head: number }): string {
  return title.length > from ? `${title.slice(0, head)}…${title.slice(-4)}` : title
}
