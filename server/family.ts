import { Readable } from 'node:stream'

/**
 * The handlers of one group of API requests. For example, `families/main/sysNotice.ts` handles "/sysNotice/..." in the main API.
 *
 * A handler checks the input and returns the `data` of the response. It runs in a transaction, so it must be synchronous. A handler that
 * has to wait, for example for a file, is async and makes its changes inside `change`. Use `push` for messages to other users.
 *
 * The user may send the same request again after a lost response, so use `madeBefore` to avoid a second record.
 */
export type Family = Record<string, (call: Call) => unknown>

export interface Call {
  input: Input
  /** The id of the logged-in user. For a guest, reading this property throws a `Refusal`, so the handler needs no other login check. */
  readonly userId: string
  /** The id of the logged-in user, or undefined for a guest. */
  readonly visitorId?: string
  /** The session token that the caller has sent. For a guest, it is empty or invalid. */
  readonly token: string
  /** The address at which the caller reaches this server, such as "http://127.0.0.1:8080". */
  readonly host: string
}

/** Thrown to refuse a request. The app gets the message and the code, and the transaction is undone. */
export class Refusal extends Error {
  /** The HTTP status of the response. Most API requests get the status 200 instead, because the app reads the error from `retCode`. */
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

/** Returns the record if it exists and `isMeant` accepts it. Otherwise refuses the request with the text `refusal`. */
export function meant<Row>(row: Row | undefined, isMeant: (row: Row) => boolean, refusal: string): Row {
  return row && isMeant(row) ? row : refuse(refusal)
}

/** The maximum `length` of texts, including markup. A text is `short` unless the handler names another kind. */
const longest = { short: 1000, post: 20_000, extras: 50_000, article: 200_000 }
/** The maximum number of items in a list of a request, unless the handler sets another limit. */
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

/** A file that is still being uploaded. */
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

/** The fields of a request. They can contain anything, so each method converts a field to the type that the handler needs. */
export class Input {
  constructor(private readonly fields: Record<string, unknown>) {}

  text(name: string, otherwise = ''): string {
    return textOf(this.fields[name]) ?? otherwise
  }

  /** Reads a text that may be longer than `longest.short`. */
  longText(name: string, kind: keyof typeof longest): string {
    return textOf(this.fields[name], kind) ?? ''
  }

  number(name: string, otherwise = 0): number {
    const text = this.text(name)
    return text && Number.isFinite(Number(text)) ? Number(text) : otherwise
  }

  /** Reads an amount of money in yuan and returns it in cents. `label` is the name of the field in the error message. */
  cents(name: string, label: string): number {
    const yuan = this.text(name)
    refuseUnless(/^\d{1,8}(\.\d{0,2})?$/.test(yuan), `请输入正确的${label}`)
    return Math.round(Number(yuan) * 100)
  }

  file(name: string): ComingFile | undefined {
    const value = this.fields[name] as ComingFile | undefined
    return value?.content instanceof Readable ? value : undefined
  }

  record(name: string): Input {
    return inputOf(this.fields[name])
  }

  /** Reads an object with any fields, such as the `extras` of a message. Checks only its size and its depth. */
  passedOn(name: string): object | undefined {
    const value = this.fields[name]
    if (typeof value !== 'object' || !value || Array.isArray(value)) return
    refuseUnless(!isTooDeep(value), '请求格式有误')
    refuseUnless(JSON.stringify(value).length <= longest.extras, '内容过长')
    return value
  }

  /** Reads a list of objects, or a JSON text with such a list. */
  records(name: string, most?: number): Input[] {
    const value = this.fields[name]
    const rows = typeof value === 'string' && value ? readJson(value) : value
    return Array.isArray(rows) ? listOf(rows, most).map(inputOf) : []
  }

  /** Reads a list of texts, or one text with commas between the parts. */
  texts(name: string): string[] {
    const value = this.fields[name]
    const parts: unknown[] = Array.isArray(value) ? value : typeof value === 'string' ? value.split(',') : [value]
    return listOf(parts).flatMap((part) => textOf(part) || [])
  }
}

/** Returns true for an object that is nested more than 20 levels deep: `JSON.stringify` can run out of stack on a very deep object. */
export function isTooDeep(value: unknown, levels = 20): boolean {
  return typeof value === 'object' && value !== null && (!levels || Object.values(value).some((part) => isTooDeep(part, levels - 1)))
}

export function inputOf(value: unknown): Input {
  return new Input(typeof value === 'object' && value ? { ...value } : {})
}

const largestPage = 100

/** Returns the part of a list that the request asks for: `pageNo` is the number of the part, from 1, and `pageSize` its length. */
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

/** Yields the rows that `isWanted` accepts, the latest first. If the caller stops early, the remaining rows aren't checked. */
export function* latest<Row extends object>(rows: readonly Row[], isWanted: (row: Row) => boolean): Generator<Row> {
  for (let place = rows.length - 1; place >= 0; place--) {
    const row = rows[place]
    if (row && isWanted(row)) yield row
  }
}
