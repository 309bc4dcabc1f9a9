import { tally } from './gathered.ts'

/** A text that is similar to the search text. */
interface Found<Row> {
  row: Row
  /** The text of `row`, with "<em>" and "</em>" around the parts that match the search text. */
  marked: string
}

/**
 * Finds the texts that share a pair of neighbouring characters with the search text, and returns the most similar text first. Rare pairs
 * count more than common pairs. Pairs with a space or a punctuation mark don't count.
 */
export function findAlike<Row>(wanted: string, rows: readonly Row[], textOf: (row: Row) => string): Found<Row>[] {
  const asked = new Set(pairsOf([...wanted]).filter(Boolean))
  const known = rows.map((row) => ({ row, letters: [...textOf(row)] })).map((each) => ({ ...each, pairs: pairsOf(each.letters) }))
  const spread = tally(known.flatMap(({ pairs }) => [...new Set(pairs)]))
  const weigh = (pairs: string[]) => pairs.reduce((sum, pair) => sum + (asked.has(pair) ? 1 / (spread.get(pair) ?? 1) : 0), 0)
  return known
    .map(({ row, letters, pairs }) => ({ row, weight: weigh(pairs), marked: mark(letters, pairs.map((pair) => asked.has(pair))) }))
    .filter(({ weight }) => weight)
    .sort((one, other) => other.weight - one.weight)
}

/** Returns all pairs of neighbouring characters. A pair is an empty text if one of the two characters isn't a letter or a digit. */
function pairsOf(letters: readonly string[]): string[] {
  return letters.slice(1).map((next, place) => {
    const pair = `${letters[place]}${next}`.toLowerCase()
    return /^[\p{L}\p{N}]+$/u.test(pair) ? pair : ''
  })
}

function mark(letters: readonly string[], isCommon: readonly boolean[]): string {
  const parts = letters.map((letter, place) => (isCommon[place] || isCommon[place - 1] ? `<em>${letter}</em>` : letter))
  return parts.join('').replaceAll('</em><em>', '')
}
