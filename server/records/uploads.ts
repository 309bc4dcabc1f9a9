import { table } from '../tables.ts'

/** The owner of an uploaded file. */
interface Upload {
  /** The name under which the file is stored, without its extension. */
  name: string
  userId: string
}

const uploads = table<Upload>('upload', (upload) => upload.name)
const copies = 'small/'

/**
 * Returns true if the user may upload a file with this name. Normally, the name must be new. But "small/cat.webp" is the small copy of
 * "cat.webp", so the user must own "cat.webp".
 */
export function mayStore(userId: string, key: string): boolean {
  const name = nameOf(key)
  return name.startsWith(copies) ? ownsFile(userId, name.slice(copies.length)) : !uploads.get(name)
}

export function noteUpload(userId: string, key: string): void {
  if (!key.startsWith(copies)) uploads.put({ name: nameOf(key), userId })
}

export function ownsFile(userId: string, key: string): boolean {
  return uploads.get(nameOf(key))?.userId === userId
}

function nameOf(key: string): string {
  return key.replace(/\.\w+$/, '')
}
