export const cellCount = 8

/** Returns at which step since its start the light next reaches a cell. If it is at the cell already, that is one full turn later. */
export function nextLanding(steps: number, index: number): number {
  const taken = Math.floor(steps)
  return taken + 1 + ((index - taken - 1) % cellCount + cellCount) % cellCount
}
