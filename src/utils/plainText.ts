/** Removes the markup `<u>` and `<e>` from a text, for example for a preview. `writeEmoji` returns the text for an emoji. */
export function plainText(content = '', writeEmoji = (name: string) => `[${name}]`): string {
  // "<u>Amy</u>" becomes "@Amy ". In "<u> <u>Amy</u>", the first "<u>" was typed by the user, so it stays unchanged.
  return content.replace(/<u>((?:(?!<u>).)*?)<\/u>/g, '@$1 ').replace(/<e>([^<]*)<\/e>/g, (_, name: string) => writeEmoji(name))
}
