/** The type of the phone's connection. "none" means that the browser is offline and the app's server can't be reached. */
export type NetworkType = 'none' | 'wifi' | 'cellular' | 'unknown'

export async function readNetworkType(): Promise<NetworkType> {
  if (!navigator.onLine && !(await reachesOwnServer())) return 'none'
  const kind = connection()?.type
  return kind === 'wifi' || kind === 'cellular' ? kind : 'unknown'
}

/** Returns whether the browser reports that the phone's data saver is on. Safari never reports this. */
export const savesData = () => connection()?.saveData === true

/** The browser's information about the connection, which not all browsers have. */
const connection = () => (navigator as { connection?: { type?: string; saveData?: boolean } }).connection

/** Calls the handler when the connection is lost or restored. Returns a function that removes the handler. */
export function onNetworkChange(handler: (type: NetworkType) => void): () => void {
  const stopper = new AbortController()
  let latest = Promise.resolve<NetworkType>('unknown')
  const report = async () => {
    // Runs one check at a time. Otherwise an old check could end last and report a lost connection, although the connection is back.
    latest = latest.then(readNetworkType)
    handler(await latest)
  }
  for (const name of ['online', 'offline']) window.addEventListener(name, () => void report(), stopper)
  return () => stopper.abort()
}

/**
 * Checks whether the app's server can be reached. The browser's `onLine` is less reliable: it is true in a Wi-Fi without internet, and false
 * without a network even if the server is on the same device.
 */
export async function reachesOwnServer(): Promise<boolean> {
  try {
    await fetch(location.origin, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(3000) })
    return true
  } catch {
    return false
  }
}
