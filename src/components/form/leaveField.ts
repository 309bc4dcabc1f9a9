/**
 * Closes the keyboard when the user presses its Enter key. While the user is still typing a word with a Chinese keyboard, Enter only
 * confirms the word, and the keyboard stays open. iPhones report this case only by the key code 229.
 */
export function leaveField({ target, isComposing, keyCode }: KeyboardEvent): void {
  const ofWord = 229
  if (!isComposing && keyCode !== ofWord && target instanceof HTMLInputElement) target.blur()
}
