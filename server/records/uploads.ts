import { table } from '../tables.ts'

/** Whose an uploaded file is. */
interface Upload {
  /** Its key without the extension. */
  name: string
  userId: string
}

const uploads = table<Upload>('upload', (upload) => upload.name)
const copies = 'small/'

/** A name is taken once. What lies under the same name in "small/" is the file's reduced copy, which its owner may write. */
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
