import { zh } from './zh'

type TextAddress = keyof typeof zh

/** The one language of the app; the servers are told with every request. */
export const locale = 'zh'

/** A shared text by its address, with its placeholders filled. */
export function t(address: TextAddress, values: Record<string, string | number> = {}): string {
  return zh[address].replace(/\{(\w+)\}/g, (braces, name: string) => String(values[name] ?? braces))
}
