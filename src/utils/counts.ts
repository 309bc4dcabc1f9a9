/** Shortens counts from 1000 on: "1.5k". */
export function toFix(count = 0): number | string {
  if (count < 0) return 0
  return count >= 1000 ? `${(count / 1000).toFixed(1)}k` : count
}

/** Returns the text for a number of likes: "赞" if there are none, and a short form such as "1.2k" above 1000. */
export function praiseCount(count = 0): number | string {
  if (count <= 0) return '赞'
  return count > 1000 ? `${(count / 1000).toFixed(1)}k` : count
}

/** Shortens counts above 1000 ("1.2千") and above 10000 ("1.2万"). A text that isn't a number stays unchanged. */
export function numLevel(count: number | string = 0, decimals = 1): number | string {
  const number = Number(count)
  if (number > 10_000) return `${(number / 10_000).toFixed(decimals)}万`
  return number > 1000 ? `${(number / 1000).toFixed(decimals)}千` : count
}

/** Shortens counts on a user's page: "1.23k" from 1000 on, "1.23w" from 10000 on. */
export function shortCount(count = 0): number | string {
  if (count >= 10_000) return `${(count / 10_000).toFixed(2)}w`
  return count >= 1000 ? `${(count / 1000).toFixed(2)}k` : count
}

/** Converts grams to whole cans. One can weighs 1000 g. */
export function toCanNumber(grams?: number): number {
  return Math.trunc((grams ?? 0) / 1000)
}

/** Returns a function that formats a weight in grams: "950g", or "1.5kg" from 1000 g on. Kilograms are rounded down to `decimals` decimals. */
export function tinNumfactory(decimals: number): (grams?: number) => string {
  const step = 10 ** decimals
  return (grams = 0) => (grams >= 1000 ? `${Math.floor((grams * step) / 1000) / step}kg` : `${grams}g`)
}

/** Returns a user's level, from 1 to 8, for their charm points. */
export function toLeve(charm?: number): number {
  return Math.min(8, Math.max(1, Math.floor((charm ?? 0) / 1000)))
}

export const leveStr = toLeve
