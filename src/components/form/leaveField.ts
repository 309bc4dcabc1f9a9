/**
 * Closes the keyboard when its Enter key is pressed, without submitting the form. While a word is being composed, the key belongs to the
 * input method. iPhones report that only by the key code 229.
 */
export function leaveField({ target, isComposing, keyCode }: KeyboardEvent): void {
  const ofWord = 229
  if (!isComposing && keyCode !== ofWord && target instanceof HTMLInputElement) target.blur()
}
