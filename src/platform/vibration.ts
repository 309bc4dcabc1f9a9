/** Vibrates for 400 ms, as for a call, or for 15 ms, as for a light touch. Does nothing if the phone can't vibrate. */
export function vibrate(length: 'long' | 'short'): void {
  navigator.vibrate?.(length === 'long' ? 400 : 15)
}
