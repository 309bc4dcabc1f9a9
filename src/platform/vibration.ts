/** Lets the phone vibrate: 400 ms like a call, or 15 ms like a light touch. What can't vibrate stays still. */
export function vibrate(length: 'long' | 'short'): void {
  navigator.vibrate?.(length === 'long' ? 400 : 15)
}
