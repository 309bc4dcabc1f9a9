import { Readable } from 'node:stream'

/**
 * How a path family answers: `families/main/sysNotice.ts` exports, as its default, the answers to "/sysNotice/..." of the
 * main API; `families/mall/` and `families/im/` are for the other two. An answer reads what came in, checks it, and returns
 * the reply's `data`, whose type is the app's own or, where `src/api/` has none, stands in the family. It runs as one
 * transaction, so it can't wait for anything; what others should hear at once leaves by `push`, after the save. Only an
 * answer that takes long is async, such as one that keeps a file: it then makes its changes in a `change` of its own. What makes
 * something looks first whether the same was sent before and only its answer got lost: `madeBefore`. What ends something, or moves
 * it on, answers the second time like the first.
 *
 *     export default {
 *       getById: ({ input }): SysNotice => notices.get(input.text('id')) ?? refuse('该公告已删除'),
 *       list: ({ input }): SysNotice[] => page(notices.all().toReversed(), input),
 *     } satisfies Family
 */
export type Family = Record<string, (call: Call) => unknown>

export interface Call {
  input: Input
  /** The acting user. Reading it refuses whoever isn't logged in. */
  readonly userId: string
  /** The acting user, where guests are welcome too. */
  readonly visitorId?: string
  /** What the session was opened with, empty for a guest. */
  readonly token: string
  /** By which the caller reaches this server. */
  readonly host: string
}

/** Ends an answer: the user reads the text, and nothing has changed. */
export class Refusal extends Error {
  /** Of a reply that has no `retCode`. */
  readonly statusCode = 400

  constructor(message: string, readonly code = '100001') {
    super(message)
  }
}

export function refuse(text: string): never {
  throw new Refusal(text)
}

export function refuseUnless(condition: unknown, text: string): asserts condition {
  if (!condition) refuse(text)
}

/** A record, as long as it is there and meant for this; otherwise the user reads why not. */
export function meant<Row>(row: Row | undefined, isMeant: (row: Row) => boolean, refusal: string): Row {
  return row && isMeant(row) ? row : refuse(refusal)
}

/** The longest texts that are taken, in characters; markup counts. All but the named ones are short. */
const longest = { short: 1000, post: 20_000, extras: 50_000, article: 200_000 }
/** So many things one request may name at once. */
const mostRows = 500

function textOf(value: unknown, kind: keyof typeof longest = 'short'): string | undefined {
  if (typeof value !== 'string' && typeof value !== 'number' && typeof value !== 'boolean') return
  const text = String(value)
  refuseUnless(text.length <= longest[kind], `内容过长，最多${longest[kind]}字`)
  return text
}

function listOf(rows: unknown[], most = mostRows): unknown[] {
  refuseUnless(rows.length <= most, `内容过多，最多${most}项`)
  return rows
}

/** A file that is still on its way. */
export interface ComingFile {
  name: string
  content: Readable
}

export function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    refuse('请求格式有误')
  }
}

/** The fields of a request. Nothing about them is certain, so each is read as what the answer needs. */
export class Input {
  constructor(private readonly fields: Record<string, unknown>) {}

  text(name: string, otherwise = ''): string {
    return textOf(this.fields[name]) ?? otherwise
  }

  /** What somebody wrote at length. */
  longText(name: string, kind: keyof typeof longest): string {
    return textOf(this.fields[name], kind) ?? ''
  }

  number(name: string, otherwise = 0): number {
    const text = this.text(name)
    return text && Number.isFinite(Number(text)) ? Number(text) : otherwise
  }

  /** An amount of money, which comes in yuan, in whole cents. Its label says what is asked for. */
  cents(name: string, label: string): number {
    const yuan = this.text(name)
    refuseUnless(/^\d{1,8}(\.\d{0,2})?$/.test(yuan), `请输入正确的${label}`)
    return Math.round(Number(yuan) * 100)
  }

  /** The file of an upload form. */
  file(name: string): ComingFile | undefined {
    const value = this.fields[name] as ComingFile | undefined
    return value?.content instanceof Readable ? value : undefined
  }

  /** A record inside the request. */
  record(name: string): Input {
    return inputOf(this.fields[name])
  }

  /** A record that the server only passes on. */
  passedOn(name: string): object | undefined {
    const value = this.fields[name]
    if (typeof value !== 'object' || !value || Array.isArray(value)) return
    refuseUnless(!isTooDeep(value), '请求格式有误')
    refuseUnless(JSON.stringify(value).length <= longest.extras, '内容过长')
    return value
  }

  /** Records that came as a list, or as its JSON text. */
  records(name: string, most?: number): Input[] {
    const value = this.fields[name]
    const rows = typeof value === 'string' && value ? readJson(value) : value
    return Array.isArray(rows) ? listOf(rows, most).map(inputOf) : []
  }

  /** Texts that came as a list, or as one text with commas. */
  texts(name: string): string[] {
    const value = this.fields[name]
    const parts: unknown[] = Array.isArray(value) ? value : typeof value === 'string' ? value.split(',') : [value]
    return listOf(parts).flatMap((part) => textOf(part) || [])
  }
}

/** Whether a record is nested so deep that writing it as JSON may fail, which depends on who does it. */
function isTooDeep(value: unknown, levels = 20): boolean {
  return typeof value === 'object' && value !== null && (!levels || Object.values(value).some((part) => isTooDeep(part, levels - 1)))
}

export function inputOf(value: unknown): Input {
  return new Input(typeof value === 'object' && value ? { ...value } : {})
}

const largestPage = 100

/** The part of a list that `pageNo` (from 1) and `pageSize` ask for. What comes after it isn't looked at. */
export function page<Row>(rows: Iterable<Row>, input: Input, usualSize = 10): Row[] {
  const size = Math.min(Math.max(input.number('pageSize', usualSize), 1), largestPage)
  const start = (Math.max(input.number('pageNo', 1), 1) - 1) * size
  const found: Row[] = []
  let place = 0
  for (const row of rows) {
    if (place >= start + size) break
    if (place++ >= start) found.push(row)
  }
  return found
}

/** Those of a long list that somebody wants, the latest first. `page` has it look no further than it must. */
export function* latest<Row extends object>(rows: readonly Row[], isWanted: (row: Row) => boolean): Generator<Row> {
  for (let place = rows.length - 1; place >= 0; place--) {
    const row = rows[place]
    if (row && isWanted(row)) yield row
  }
}
