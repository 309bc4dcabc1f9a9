/** Whoever holds the most, once all together hold more than they may. So an attacker gives way, and nobody else. */
export function greediest<Holder>(holders: Iterable<Holder>, amountOf: (holder: Holder) => number, most: number): Holder | undefined {
  const all = [...holders]
  if (all.reduce((sum, each) => sum + amountOf(each), 0) <= most) return
  return all.reduce((one, other) => (amountOf(other) > amountOf(one) ? other : one))
}
