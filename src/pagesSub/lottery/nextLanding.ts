export const cellCount = 8

/**
 * Returns the number of the step that next brings the light to a cell. `steps` is the number of steps so far. If the light is at this cell
 * already, it makes a full turn.
 */
export function nextLanding(steps: number, index: number): number {
  const taken = Math.floor(steps)
  return taken + 1 + ((index - taken - 1) % cellCount + cellCount) % cellCount
}
