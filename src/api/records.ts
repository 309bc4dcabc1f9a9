import type { Mention } from '@/utils/emoji'
import { tidied } from '@/utils/tidied'
import { filled } from './filled'

export type { Mention }

/** A boolean value as servers send it. `isSet` converts it to true or false. */
export type Flag = boolean | 0 | 1 | '0' | '1'

export function isSet(flag?: Flag | null): boolean {
  return Number(flag) === 1
}

/** Converts a response to a count. Servers may send a count as text, or send nothing for 0. */
export const toCount = (reply: unknown) => Number(reply) || 0

export interface Paging {
  /** Starts at 1. */
  pageNo?: number
  pageSize?: number
}

/** The link that opens when the user taps an item, such as a menu item or an announcement. */
export interface Link {
  href: string
  /** How `href` opens: 0 as a page of the app, 1 outside the app, 2 in the web-page viewer. */
  hrefType: number
}

/** Adds an `id` to each row that has none. The new id consists of `pageNo` and the row's position in `rows`, such as "2-0". */
export function withIds<Row extends { id?: string }>(rows: readonly Row[], pageNo: number): (Row & { id: string })[] {
  return rows.map((row, place) => ({ ...row, id: row.id ?? `${pageNo}-${place}` }))
}

/** An uploaded picture or video. `smallUrl` is the small copy of the picture or the cover of the video. */
export interface MediaItem {
  mediaUrl: string
  smallUrl: string
  width: number
  height: number
  /** The position in the list of pictures, from 0. */
  sortNo?: number
}

/** Adds the list `mention` with the mentioned users. The server sends them as JSON text in `at`. */
export function withMention<Row extends { at?: string }>(row: Row): Row & { mention: Mention[] } {
  return row && { ...row, mention: filled(parsed<Mention[]>(row.at) ?? [], []) }
}

export const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Parses JSON text inside a record. Returns undefined if the text is empty or invalid, so that one bad record can't break a whole list. */
export function parsed<Value>(text?: string | null): Value | undefined {
  if (!text) return
  try {
    return tidied(JSON.parse(text) as Value)
  } catch (error) {
    console.error('A record contains invalid JSON', error)
  }
}

/** Returns a copy of a record with only the given fields. */
export function pick<Row extends object, Name extends keyof Row>(row: Row, ...names: Name[]): Pick<Row, Name> {
  return Object.fromEntries(names.map((name) => [name, row[name]])) as Pick<Row, Name>
}
