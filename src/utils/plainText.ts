/** A stored text as plain words, for cards, summaries and previews: names stay, emoji are written as the caller says. */
export function plainText(content = '', writeEmoji = (name: string) => `[${name}]`): string {
  // "<u>Amy</u>" becomes "@Amy ", also behind a "<u>" that somebody has typed.
  return content.replace(/<u>((?:(?!<u>).)*?)<\/u>/g, '@$1 ').replace(/<e>([^<]*)<\/e>/g, (_, name: string) => writeEmoji(name))
}
