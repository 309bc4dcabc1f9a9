export const cellCount = 8

/** How many steps after its start the light next comes to a cell. Where it stands there already, that is a full turn later. */
export function nextLanding(steps: number, index: number): number {
  const taken = Math.floor(steps)
  return taken + 1 + ((index - taken - 1) % cellCount + cellCount) % cellCount
}
