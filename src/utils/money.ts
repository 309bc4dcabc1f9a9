/** An amount in yuan, as servers send it. Calculate sums in whole cents, to avoid rounding errors. */
export type Yuan = number | string

export const toCents = (amount?: Yuan | null) => Math.round(Number(amount || 0) * 100) || 0
/** Converts cents to a text in yuan, with two decimals. */
export const toYuan = (cents: number) => (cents / 100).toFixed(2)

/** Returns the part of a typed text that is an amount, with at most two decimals. Chinese keyboards can type "。" instead of a point. */
export const typedYuan = (text: string) => /^\d+(?:\.\d{0,2})?/.exec(text.replaceAll('。', '.').replace(/[^\d.]/g, ''))?.[0] ?? ''
