import { asNumber, asText, type NumberField } from '@/utils/tidied'

/**
 * What stands in a record where its server leaves something out: `{ content: '', praiseCount: 0, imageList: [] }`. The type demands
 * this for every list and every `…Count` of the record, so that whoever shows it needn't ask whether they are there. Records inside
 * it are described in the same way: `{ petList: [{ photos: [] }] }`. A record that is missing as a whole stays missing.
 *
 * `{ type: Number }` fills in nothing, but turns what the server sends into a number, and `{ type: String }` into a text. The type
 * demands it for each field of which the table in `tidied` says the opposite.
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

/** The name of the field if a blank must have it, else nothing: for a list, a count, or what differs from the table. */
type Wanted<Name, Value> =
  | ([Value] extends [readonly unknown[]] ? Name : never)
  | (Name extends `${string}Count` ? ([Value] extends [number] ? Name : never) : never)
  | (FormOf<NonNullable<Value>> extends 'either' | (Name extends NumberField ? 'number' : 'text') ? never : Name)

type FormOf<Value> = [Value] extends [never] ? never : [Value] extends [number | boolean] ? 'number' : [Value] extends [string] ? 'text' : 'either'

/** The last argument of a call. It may be left out where no field needs it. A plain number or text always does: the table goes by names. */
export type BlankOf<Value, Own = Blank<NonNullable<Value>>> = [NonNullable<Value>] extends [string | number]
  ? [blank: Own]
  : [Own] extends [object]
      ? Record<never, never> extends Own
        ? [blank?: Own]
        : [blank: Own]
      : [blank?: Own]

export function filled<Value>(value: Value, blank?: unknown): Value
export function filled(value: unknown, blank: unknown): unknown {
  // A row that can't be read is left out alone.
  if (Array.isArray(blank)) return Array.isArray(value) ? value.map((row) => filled(row, blank[0])).filter((row) => row !== undefined) : []
  if (blank === String) return asText(value)
  if (blank === Number) return asNumber(value)
  if (typeof blank !== 'object' || !blank) return value ?? blank
  if (typeof value !== 'object' || !value) return
  const fields = Object.entries(blank).map(([name, field]) => [name, filled(value[name as keyof typeof value], field)])
  return { ...value, ...Object.fromEntries(fields.filter(([, field]) => field !== undefined)) }
}
