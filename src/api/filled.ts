import { asNumber, asText, type NumberField } from '@/utils/tidied'

/**
 * What stands in a record where its server leaves something out: `{ content: '', praiseCount: 0, imageList: [] }`. A call wants it
 * for every list and every count that its record always has, so that nobody who shows the record need ask whether they are there.
 * What records inside it lack is said in the same way, `{ petList: [{ photos: [] }] }`; a record that is missing itself stays missing.
 *
 * `{ type: Number }` has nothing to stand in, but reads a field as the number that it is here, and `{ type: String }` as a text. A call
 * wants one of them where its record is told otherwise than the table of `tidied` says.
 */
export type Blank<Value> = Value extends readonly (infer Row)[]
  ? Blank<Row>[]
  : Value extends object
    ? { [Name in keyof Value as Wanted<Name, Value[Name]>]: Blank<NonNullable<Value[Name]>> } & { [Name in keyof Value]?: Blank<NonNullable<Value[Name]>> }
    : Value extends string
      ? Value | StringConstructor
      : Value extends number
        ? Value | NumberConstructor
        : Value

/** Gives the name of a field of which a call has to say something: a list, a count, or what differs from the table. */
type Wanted<Name, Value> =
  | ([Value] extends [readonly unknown[]] ? Name : never)
  | (Name extends `${string}Count` ? ([Value] extends [number] ? Name : never) : never)
  | (FormOf<NonNullable<Value>> extends 'either' | (Name extends NumberField ? 'number' : 'text') ? never : Name)

type FormOf<Value> = [Value] extends [never] ? never : [Value] extends [number | boolean] ? 'number' : [Value] extends [string] ? 'text' : 'either'

/** The last argument of a call, which may only be left out where there is nothing to say. A bare number or text has no name to go by. */
export type BlankOf<Value, Own = Blank<NonNullable<Value>>> = [NonNullable<Value>] extends [string | number]
  ? [blank: Own]
  : [Own] extends [object]
      ? Record<never, never> extends Own
        ? [blank?: Own]
        : [blank: Own]
      : [blank?: Own]

export function filled<Value>(value: Value, blank?: unknown): Value
export function filled(value: unknown, blank: unknown): unknown {
  // What is no row costs that row alone.
  if (Array.isArray(blank)) return Array.isArray(value) ? value.map((row) => filled(row, blank[0])).filter((row) => row !== undefined) : []
  if (blank === String) return asText(value)
  if (blank === Number) return asNumber(value)
  if (typeof blank !== 'object' || !blank) return value ?? blank
  if (typeof value !== 'object' || !value) return
  const fields = Object.entries(blank).map(([name, field]) => [name, filled(value[name as keyof typeof value], field)])
  return { ...value, ...Object.fromEntries(fields.filter(([, field]) => field !== undefined)) }
}
