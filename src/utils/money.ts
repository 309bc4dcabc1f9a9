/** An amount as servers send it: a number or its text. Sums are made of whole cents, which lose nothing. */
export type Yuan = number | string

export const toCents = (amount?: Yuan | null) => Math.round(Number(amount || 0) * 100) || 0
/** With two decimals, as prices are read. */
export const toYuan = (cents: number) => (cents / 100).toFixed(2)

/** As much of a typed text as is an amount, with two decimals at most. Chinese keyboards have another point. */
export const typedYuan = (text: string) => /^\d+(?:\.\d{0,2})?/.exec(text.replaceAll('。', '.').replace(/[^\d.]/g, ''))?.[0] ?? ''
