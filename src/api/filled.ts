import { asNumber, asText, type NumberField } from '@/utils/tidied'

/**
 * The default values for fields that a server may leave out: `{ content: '', praiseCount: 0, imageList: [] }`. The type requires one
 * for every list and every `…Count`, so that pages don't have to check whether these exist. Nested records are described in the same
 * way: `{ petList: [{ photos: [] }] }`. A record that is missing as a whole stays undefined.
 *
 * `{ type: Number }` sets no default; it converts the server's value to a number, and `{ type: String }` to a text. The type requires
 * this for each field whose type differs from the table in `utils/tidied`.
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

/** The field's name if a `Blank` must contain it: for a list, a count, or a field that differs from the table in `utils/tidied`. */
type Wanted<Name, Value> =
  | ([Value] extends [readonly unknown[]] ? Name : never)
  | (Name extends `${string}Count` ? ([Value] extends [number] ? Name : never) : never)
  | (FormOf<NonNullable<Value>> extends 'either' | (Name extends NumberField ? 'number' : 'text') ? never : Name)

type FormOf<Value> = [Value] extends [never] ? never : [Value] extends [number | boolean] ? 'number' : [Value] extends [string] ? 'text' : 'either'

/** The last argument of a call. It is optional if no field requires a value, but always needed if the response is just a number or a text. */
export type BlankOf<Value, Own = Blank<NonNullable<Value>>> = [NonNullable<Value>] extends [string | number]
  ? [blank: Own]
  : [Own] extends [object]
      ? Record<never, never> extends Own
        ? [blank?: Own]
        : [blank: Own]
      : [blank?: Own]

export function filled<Value>(value: Value, blank?: unknown): Value
export function filled(value: unknown, blank: unknown): unknown {
  // Skips rows that aren't valid and keeps the others.
  if (Array.isArray(blank)) return Array.isArray(value) ? value.map((row) => filled(row, blank[0])).filter((row) => row !== undefined) : []
  if (blank === String) return asText(value)
  if (blank === Number) return asNumber(value)
  if (typeof blank !== 'object' || !blank) return value ?? blank
  if (typeof value !== 'object' || !value) return
  const fields = Object.entries(blank).map(([name, field]) => [name, filled(value[name as keyof typeof value], field)])
  return { ...value, ...Object.fromEntries(fields.filter(([, field]) => field !== undefined)) }
}
