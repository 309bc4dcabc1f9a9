export const cellCount = 8

/**
 * Returns the step at which the light next reaches a cell, if it has done `steps` steps by now. From the cell itself, it makes a full turn.
 */
export function nextLanding(steps: number, index: number): number {
  const taken = Math.floor(steps)
  return taken + 1 + ((index - taken - 1) % cellCount + cellCount) % cellCount
}
