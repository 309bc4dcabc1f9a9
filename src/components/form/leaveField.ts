/** Closes the keyboard when the user presses Enter in a field with one line, unless Enter only confirms a Chinese word. */
export function leaveField({ target, isComposing, keyCode }: KeyboardEvent): void {
  // iPhones send this key code when Enter confirms a word.
  const ofWord = 229
  if (!isComposing && keyCode !== ofWord && target instanceof HTMLInputElement) target.blur()
}
