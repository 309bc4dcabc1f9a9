/**
 * What stands in a record where its server leaves something out: `{ content: '', imageList: [] }`. A call wants it for every
 * list that its record always has, so that nobody who shows the record need ask whether the list is there. What records
 * inside it lack is said in the same way, `{ petList: [{ photos: [] }] }`; a record that is missing itself stays missing.
 * `{ type: String }` has nothing to stand in, but reads a code as the text that it is here, also where a server sends a number;
 * `{ type: Number }` does the reverse.
 */
export type Blank<Value> = Value extends readonly (infer Row)[]
  ? Blank<Row>[]
  : Value extends object
    ? { [Name in keyof Value as Value[Name] extends readonly unknown[] ? Name : never]: Blank<Value[Name]> } & {
      [Name in keyof Value]?: Blank<NonNullable<Value[Name]>>
    }
    : Value extends string
      ? Value | StringConstructor
      : Value extends number
        ? Value | NumberConstructor
        : Value

/** The last argument of a call, which may only be left out where the record has no lists. */
export type BlankOf<Value, Own = Blank<NonNullable<Value>>> = [Own] extends [object] ? (Record<never, never> extends Own ? [blank?: Own] : [blank: Own]) : [blank?: Own]

export function filled<Value>(value: Value, blank?: unknown): Value
export function filled(value: unknown, blank: unknown): unknown {
  // What is no row costs that row alone.
  if (Array.isArray(blank)) return Array.isArray(value) ? value.map((row) => filled(row, blank[0])).filter((row) => row !== undefined) : []
  if (blank === String) return typeof value === 'number' ? String(value) : value
  if (blank === Number) return typeof value === 'string' ? Number(value) : value
  if (typeof blank !== 'object' || !blank) return value ?? blank
  if (typeof value !== 'object' || !value) return
  const fields = Object.entries(blank).map(([name, field]) => [name, filled(value[name as keyof typeof value], field)])
  return { ...value, ...Object.fromEntries(fields.filter(([, field]) => field !== undefined)) }
}
