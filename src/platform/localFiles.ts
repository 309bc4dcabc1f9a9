/**
 * The files that the app uses while it runs, by their paths. Images and players accept these paths as addresses. A path ends with the
 * file's name.
 */
const files = new Map<string, Blob>()

/** Returns a path for a file. If the file's name has no extension, as on some phones, adds the extension for the file's type. */
export function keepFile(file: Blob, name = file instanceof File ? file.name : 'file'): string {
  const fullName = name.includes('.') ? name : `${name}.${extensionOf(file.type)}`
  const path = `${URL.createObjectURL(file)}#${encodeURIComponent(fullName)}`
  files.set(path, file)
  return path
}

/** Returns the file of a path. A file with a web address is downloaded. */
export async function readFile(path: string): Promise<Blob> {
  const kept = files.get(path)
  if (kept) return kept
  const response = await fetch(path)
  if (!response.ok) throw new Error(`The file could not be read: ${path}`)
  return response.blob()
}

/** Returns the content of a file and its extension, for an upload. The path can also be a data URL. */
export async function openFile(path: string): Promise<{ content: Blob; extension: string }> {
  const local = path.startsWith('data:') ? await base64ToPath(path) : path
  return { content: await readFile(local), extension: local.replace(/\?.*/, '').replace(/.*\./, '') }
}

/** Frees the memory of a file that is no longer needed. Does nothing for web addresses. */
export function dropFile(path: string): void {
  if (files.delete(path)) URL.revokeObjectURL(path.replace(/#.*/, ''))
}

const storeName = 'files'
const keyOf = (path: string) => `/${encodeURIComponent(path)}`

/** Keeps a file for the next start of the app. Does nothing if the browser has no `caches`, which can happen without HTTPS. */
export async function storeFile(path: string): Promise<void> {
  const store = await globalThis.caches?.open(storeName)
  await store?.put(keyOf(path), new Response(await readFile(path)))
}

/** Returns a new path for a stored file, because the old one is invalid after a restart of the app. */
export async function reopenFile(path: string): Promise<string | undefined> {
  const stored = await globalThis.caches?.match(keyOf(path), { cacheName: storeName })
  return stored && keepFile(await stored.blob(), decodeURIComponent(path.replace(/.*#/, '')))
}

export async function forgetFile(path: string): Promise<void> {
  const store = await globalThis.caches?.open(storeName)
  await store?.delete(keyOf(path))
}

/** Returns a path for the content of a data URL. */
export async function base64ToPath(address: string): Promise<string> {
  return keepFile(await readFile(address))
}

const extensions: Record<string, string> = { 'image/jpeg': 'jpg', 'video/quicktime': 'mov', 'audio/mp4': 'm4a', 'audio/mpeg': 'mp3' }

/** Returns the extension for a file type, for example "webm" for "audio/webm;codecs=opus". */
function extensionOf(type: string): string {
  const [plain = ''] = type.split(';')
  return extensions[plain] ?? (plain.replace(/.*\//, '') || 'bin')
}
