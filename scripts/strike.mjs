/** Returns the sound of a struck wooden bar `time` seconds after the stroke: a tone with two higher tones that fade faster. */
export function strike(time, pitch, ring) {
  if (time < 0) return 0
  const attack = Math.min(1, time / 0.004)
  const tone = (ratio, share, fade) => share * Math.sin(2 * Math.PI * pitch * ratio * time) * Math.exp((-time * fade) / ring)
  return attack * (tone(1, 1, 1.6) + tone(3.93, 0.18, 5) + tone(9.2, 0.05, 12))
}
