/**
 * How a path family answers: `families/sysNotice.ts` exports, as its default, the answers to "/sysNotice/..." of the main
 * API; `families/mall/` and `families/im/` are for the other two. An answer reads what came in, checks it, and returns the
 * reply's `data`. It runs as one transaction, so it can't wait for anything.
 *
 *     export default {
 *       getById: ({ input }) => notices.get(input.text('id')) ?? refuse('该公告已删除'),
 *       list: ({ input }) => page(notices.all().toReversed(), input),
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
}

/** Ends an answer: the user reads the text, and nothing has changed. */
export class Refusal extends Error {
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

/** The fields of a request. Nothing about them is certain, so each is read as what the answer needs. */
export class Input {
  constructor(private readonly fields: Record<string, unknown>) {}

  text(name: string, otherwise = ''): string {
    const value = this.fields[name]
    if (typeof value === 'string') return value
    return typeof value === 'number' || typeof value === 'boolean' ? String(value) : otherwise
  }

  number(name: string, otherwise = 0): number {
    const text = this.text(name)
    return text && Number.isFinite(Number(text)) ? Number(text) : otherwise
  }

  has(name: string): boolean {
    return this.fields[name] !== undefined && this.fields[name] !== null
  }

  /** A file of an upload form. */
  file(name: string): { name: string; bytes: Buffer } | undefined {
    const value = this.fields[name] as { name?: unknown; bytes?: unknown } | undefined
    return value?.bytes instanceof Buffer ? { name: String(value.name), bytes: value.bytes } : undefined
  }

  /** A record inside the request. */
  record(name: string): Input {
    return inputOf(this.fields[name])
  }

  records(name: string): Input[] {
    const value = this.fields[name]
    return Array.isArray(value) ? value.map(inputOf) : []
  }

  /** Texts that came as a list, or as one text with commas. */
  texts(name: string): string[] {
    const value = this.fields[name]
    if (!Array.isArray(value)) return this.text(name).split(',').filter(Boolean)
    return value.filter((item) => typeof item === 'string' || typeof item === 'number').map(String)
  }
}

export function inputOf(value: unknown): Input {
  return new Input(typeof value === 'object' && value ? { ...value } : {})
}

const largestPage = 100

/** The part of a list that `pageNo` (from 1) and `pageSize` ask for. */
export function page<Row>(rows: readonly Row[], input: Input): Row[] {
  const size = Math.min(Math.max(input.number('pageSize', 10), 1), largestPage)
  const start = (Math.max(input.number('pageNo', 1), 1) - 1) * size
  return rows.slice(start, start + size)
}
