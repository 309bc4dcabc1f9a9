/** Shortens a title that is longer than `from` characters: the first `head` characters, "…" and the last four characters. */
export function shorten(title: string, { from, head }: { from: number; head: number }): string {
  return title.length > from ? `${title.slice(0, head)}…${title.slice(-4)}` : title
}
