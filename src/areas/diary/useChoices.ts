import { computed, reactive } from 'vue'
import type { DiaryExtras } from '@/api/diary'
import { chooseOne } from '@/platform/dialogs'
import type { Choice, Kind } from './kinds'

/** The option with which the user types a text of their own. */
const own = '自定义'
export const mostOwnLetters = 6

/** The state of the form rows that only some kinds of diary records have, such as the name of a vaccine. */
export function useChoices({ tag, choices = [] }: Kind) {
  const rows = choices.map((choice) => reactive({ choice, /** The option that was chosen from the list. */ chosen: '', /** The text for the record: the chosen option, or what the user has typed. */ text: '' }))

  function offered({ names, own: place }: Choice): string[] {
    const listed = typeof names === 'function' ? names(rows[0]?.text ?? '') : names
    return [...(place === 'first' ? [own] : []), ...listed, ...(place === 'last' ? [own] : [])]
  }

  async function choose(row: (typeof rows)[number]) {
    if (typeof row.choice.names === 'function' && !rows[0]?.chosen) return
    const names = offered(row.choice)
    const place = await chooseOne(names, { title: row.choice.hint, current: names.indexOf(row.chosen) })
    const name = place === undefined ? undefined : names[place]
    if (name === undefined) return
    row.chosen = name
    row.text = name === own ? '' : name
    // Clears the name of a vaccine if it doesn't belong to the new kind of vaccine. A name that the user has typed stays.
    for (const other of rows) {
      if (typeof other.choice.names === 'function' && !offered(other.choice).includes(other.chosen)) other.chosen = other.text = ''
    }
  }

  function restore(record: DiaryExtras) {
    for (const row of rows) {
      const text = record[row.choice.field] ?? ''
      if (!text || (text === tag && !row.choice.canBeTag)) continue
      const isListed = offered(row.choice).includes(text)
      row.chosen = isListed || !row.choice.own ? text : own
      row.text = text
    }
  }

  return {
    rows,
    choose,
    restore,
    isOwn: (row: (typeof rows)[number]) => row.chosen === own,
    /** The message for the first row that is still empty. Undefined if all rows are filled in. */
    problem: computed(() => rows.find((row) => !row.text)?.choice.problem),
    extras: (): DiaryExtras => ({ title: tag, ...Object.fromEntries(rows.map(({ choice, text }) => [choice.field, text])) }),
  }
}
