/** An amount in yuan, as servers send it. Calculate sums in whole cents, to avoid rounding errors. */
export type Yuan = number | string

export const toCents = (amount?: Yuan | null) => Math.round(Number(amount || 0) * 100) || 0
/** Converts cents to a text in yuan, with two decimals. */
export const toYuan = (cents: number) => (cents / 100).toFixed(2)

/** Returns only the digits and points of a typed text. Chinese keyboards can type "。" instead of a point. */
export const digitsAndPoints = (text: string) => text.replaceAll('。', '.').replace(/[^\d.]/g, '')

/**
 * Returns the part of a typed text that is an amount, with at most two decimals. The digits before the point can be missing, because the user
 * may have deleted them to type new ones.
 */
export const typedYuan = (text: string) => /^(?=\.?\d)\d*\.?\d{0,2}/.exec(digitsAndPoints(text))?.[0] ?? ''
