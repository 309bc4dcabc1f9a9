/**
 * Files that the app holds while it runs: picked, made or fetched. Each has a path that pictures, players and requests
 * accept and that ends in the file's name, so that its kind can be read from it.
 */
const files = new Map<string, Blob>()

/** Gives a file its path. A name without an extension gets the one of its type, since some phones leave it out. */
export function keepFile(file: Blob, name = file instanceof File ? file.name : 'file'): string {
  const fullName = name.includes('.') ? name : `${name}.${extensionOf(file.type)}`
  const path = `${URL.createObjectURL(file)}#${encodeURIComponent(fullName)}`
  files.set(path, file)
  return path
}

/** The file behind a path; a web address is fetched. */
export async function readFile(path: string): Promise<Blob> {
  const kept = files.get(path)
  if (kept) return kept
  const response = await fetch(path)
  if (!response.ok) throw new Error(`Nothing can be read from ${path}`)
  return response.blob()
}

/** What is to be sent: the file behind a path or a data URL, and the extension that tells its kind. */
export async function openFile(path: string): Promise<{ content: Blob; extension: string }> {
  const local = path.startsWith('data:') ? await base64ToPath(path) : path
  return { content: await readFile(local), extension: local.replace(/\?.*/, '').replace(/.*\./, '') }
}

/** Frees the file once nothing shows or sends it any more. Other addresses are left alone. */
export function dropFile(path: string): void {
  if (files.delete(path)) URL.revokeObjectURL(path.replace(/#.*/, ''))
}

const storeName = 'files'
const keyOf = (path: string) => `/${encodeURIComponent(path)}`

/** Makes a file outlive the app, until `forgetFile`. Phones have no room for it over plain HTTP. */
export async function storeFile(path: string): Promise<void> {
  const store = await globalThis.caches?.open(storeName)
  await store?.put(keyOf(path), new Response(await readFile(path)))
}

/** Gives a stored file a new path, once the app has started again and the old one leads nowhere. */
export async function reopenFile(path: string): Promise<string | undefined> {
  const stored = await globalThis.caches?.match(keyOf(path), { cacheName: storeName })
  return stored && keepFile(await stored.blob(), decodeURIComponent(path.replace(/.*#/, '')))
}

export async function forgetFile(path: string): Promise<void> {
  const store = await globalThis.caches?.open(storeName)
  await store?.delete(keyOf(path))
}

/** Writes the bytes of a data URL to a file. */
export async function base64ToPath(address: string): Promise<string> {
  return keepFile(await readFile(address))
}

const extensions: Record<string, string> = { 'image/jpeg': 'jpg', 'video/quicktime': 'mov', 'audio/mp4': 'm4a', 'audio/mpeg': 'mp3' }

/** "webm" for "audio/webm;codecs=opus". */
function extensionOf(type: string): string {
  const [plain = ''] = type.split(';')
  return extensions[plain] ?? (plain.replace(/.*\//, '') || 'bin')
}
