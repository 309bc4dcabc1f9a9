export const cellCount = 8

/**
 * Returns the number of the step with which the light next reaches the cell `index`. `steps` is the number of steps so far. If the light is
 * already at this cell, it makes a full turn.
 */
export function nextLanding(steps: number, index: number): number {
  const taken = Math.floor(steps)
  return taken + 1 + ((index - taken - 1) % cellCount + cellCount) % cellCount
}
