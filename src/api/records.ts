import type { Mention } from '@/utils/emoji'
import { tidied } from '@/utils/tidied'
import { filled } from './filled'

/** What records of several families share. */

export type { Mention }

/** A yes or no as servers send it; only 1, as a number or a text, is a yes. */
export type Flag = boolean | 0 | 1 | '0' | '1'

export function isSet(flag?: Flag | null): boolean {
  return Number(flag) === 1
}

/** A count that is all of a reply: servers may send it as text, or nothing for none. */
export const toCount = (reply: unknown) => Number(reply) || 0

export interface Paging {
  /** From 1. */
  pageNo?: number
  pageSize?: number
}

/** Where a tap on a record leads. */
export interface Link {
  href: string
  /** How `href` opens: 0 as a page of the app, 1 outside the app, 2 in the web-page viewer. */
  hrefType: number
}

/** Servers may leave the rows of a log unnamed; their places name them then, however many come with a page. */
export function withIds<Row extends { id?: string }>(rows: readonly Row[], pageNo: number): (Row & { id: string })[] {
  return rows.map((row, place) => ({ ...row, id: row.id ?? `${pageNo}-${place}` }))
}

/** An uploaded picture or video; `smallUrl` is its reduced copy or its cover. */
export interface MediaItem {
  mediaUrl: string
  smallUrl: string
  width: number
  height: number
  /** A picture's place in its post, from 0. */
  sortNo?: number
}

/** Who is named in a text travels beside it as JSON text. */
export function withMention<Row extends { at?: string }>(row: Row): Row & { mention: Mention[] } {
  return row && { ...row, mention: filled(parsed<Mention[]>(row.at) ?? [], []) }
}

export const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Reads a JSON text inside a record. One that is broken counts as missing, so that it can't spoil a whole list. */
export function parsed<Value>(text?: string | null): Value | undefined {
  if (!text) return
  try {
    return tidied(JSON.parse(text) as Value)
  } catch (error) {
    console.error('A record holds a text that is no JSON', error)
  }
}

/** The named fields alone: what a call sends of a larger record. */
export function pick<Row extends object, Name extends keyof Row>(row: Row, ...names: Name[]): Pick<Row, Name> {
  return Object.fromEntries(names.map((name) => [name, row[name]])) as Pick<Row, Name>
}
