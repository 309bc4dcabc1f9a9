/**
 * Closes the keyboard when its Enter key is pressed. If the user is composing a word, Enter only confirms the word, so the keyboard stays
 * open. iPhones report this case only by the key code 229.
 */
export function leaveField({ target, isComposing, keyCode }: KeyboardEvent): void {
  const ofWord = 229
  if (!isComposing && keyCode !== ofWord && target instanceof HTMLInputElement) target.blur()
}
