/** From 1000 in thousands: "1.5k". */
export function toFix(count = 0): number | string {
  if (count < 0) return 0
  return count >= 1000 ? `${(count / 1000).toFixed(1)}k` : count
}

/** As posts, articles and their comments write it: "赞" for none, above 1000 "1.2k". */
export function praiseCount(count = 0): number | string {
  if (count <= 0) return '赞'
  return count > 1000 ? `${(count / 1000).toFixed(1)}k` : count
}

/** Above 10000 "1.2万", above 1000 "1.2千"; a text that is no number stays. */
export function numLevel(count: number | string = 0, decimals = 1): number | string {
  const number = Number(count)
  if (number > 10_000) return `${(number / 10_000).toFixed(decimals)}万`
  return number > 1000 ? `${(number / 1000).toFixed(decimals)}千` : count
}

/** As a person's page writes it: from 10000 "1.23w", from 1000 "1.23k". */
export function shortCount(count = 0): number | string {
  if (count >= 10_000) return `${(count / 10_000).toFixed(2)}w`
  return count >= 1000 ? `${(count / 1000).toFixed(2)}k` : count
}

/** Whole cans: one weighs 1000 g. */
export function toCanNumber(grams?: number): number {
  return Math.trunc((grams ?? 0) / 1000)
}

/** Writes grams; from 1000 on in kilograms, cut after the given decimals and never rounded up. */
export function tinNumfactory(decimals: number): (grams?: number) => string {
  const step = 10 ** decimals
  return (grams = 0) => (grams >= 1000 ? `${Math.floor((grams * step) / 1000) / step}kg` : `${grams}g`)
}

/** A user's level, 1 to 8, by their charm. */
export function toLeve(charm?: number): number {
  return Math.min(8, Math.max(1, Math.floor((charm ?? 0) / 1000)))
}

export const leveStr = toLeve
