import { zh } from './zh'

type TextAddress = keyof typeof zh

/** The only language of the app. It is sent to the servers with each signed request. */
export const locale = 'zh'

/** Returns a text from `zh` with its placeholders filled in. */
export function t(address: TextAddress, values: Record<string, string | number> = {}): string {
  return zh[address].replace(/\{(\w+)\}/g, (braces, name: string) => String(values[name] ?? braces))
}
