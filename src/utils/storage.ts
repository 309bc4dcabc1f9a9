import { erase, read, write } from '@/platform/storage'

/** The phone's storage for whoever can wait; a value is there for every reader from the moment of `set`. */
export async function get<Value>(key: string): Promise<Value | undefined> {
  return Promise.resolve(read<Value>(key))
}

export const set: (key: string, value: unknown) => Promise<void> = write
export const remove: (key: string) => Promise<void> = erase
