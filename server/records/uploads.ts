import { table } from '../tables.ts'

/** The owner of an uploaded file. */
interface Upload {
  /** The key of the file without its extension. */
  name: string
  userId: string
}

const uploads = table<Upload>('upload', (upload) => upload.name)
const copies = 'small/'

/**
 * Returns true if the user may upload a file with this name. The name must be new. But in the folder "small/", which contains small copies of
 * the files, it must be the name of one of the user's own files.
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
