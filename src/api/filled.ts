import { asNumber, asText, type NumberField } from '@/utils/tidied'

/**
 * Default values for fields that a server may leave out, such as `{ content: '', praiseCount: 0, imageList: [] }`. The compiler requires
 * defaults for lists and `…Count` fields, unless they are optional.
 *
 * `{ status: Number }` converts the field `status` to a number, and `{ status: String }` converts it to a text. The compiler requires this
 * for fields that `utils/tidied` converts to a wrong type.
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

/** Selects the fields that a `Blank` must contain: lists, counts, and fields that `utils/tidied` converts to a wrong type. */
type Wanted<Name, Value> =
  | ([Value] extends [readonly unknown[]] ? Name : never)
  | (Name extends `${string}Count` ? ([Value] extends [number] ? Name : never) : never)
  | (FormOf<NonNullable<Value>> extends 'either' | (Name extends NumberField ? 'number' : 'text') ? never : Name)

type FormOf<Value> = [Value] extends [never] ? never : [Value] extends [number | boolean] ? 'number' : [Value] extends [string] ? 'text' : 'either'

/**
 * The type of the last argument of `post`, `get` and similar functions. The argument is optional if the `Blank` has no required fields. If
 * the response is a single number or text, the argument is always required.
 */
export type BlankOf<Value, Own = Blank<NonNullable<Value>>> = [NonNullable<Value>] extends [string | number]
  ? [blank: Own]
  : [Own] extends [object]
      ? Record<never, never> extends Own
        ? [blank?: Own]
        : [blank: Own]
      : [blank?: Own]

export function filled<Value>(value: Value, blank?: unknown): Value
export function filled(value: unknown, blank: unknown): unknown {
  // Leaves out invalid rows and keeps all other rows of the list.
  if (Array.isArray(blank)) return Array.isArray(value) ? value.map((row) => filled(row, blank[0])).filter((row) => row !== undefined) : []
  if (blank === String) return asText(value)
  if (blank === Number) return asNumber(value)
  if (typeof blank !== 'object' || !blank) return value ?? blank
  if (typeof value !== 'object' || !value) return
  const fields = Object.entries(blank).map(([name, field]) => [name, filled(value[name as keyof typeof value], field)])
  return { ...value, ...Object.fromEntries(fields.filter(([, field]) => field !== undefined)) }
}
