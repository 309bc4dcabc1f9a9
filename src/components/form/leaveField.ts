/**
 * For the keyboard's last key, which puts the keyboard away and sends nothing. While a word is being composed the key belongs to
 * that; iPhones say so by its number alone.
 */
export function leaveField({ target, isComposing, keyCode }: KeyboardEvent): void {
  const ofWord = 229
  if (!isComposing && keyCode !== ofWord && target instanceof HTMLInputElement) target.blur()
}
