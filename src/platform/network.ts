/** The phone's way to the network: "none" when it has no way out. */
export type NetworkType = 'none' | 'wifi' | 'cellular' | 'unknown'

export async function readNetworkType(): Promise<NetworkType> {
  if (!navigator.onLine && !(await reachesOwnServer())) return 'none'
  const kind = connection()?.type
  return kind === 'wifi' || kind === 'cellular' ? kind : 'unknown'
}

/** Whether the user has asked the phone to be sparing with data. */
export const savesData = () => connection()?.saveData === true

/** Not every browser tells. */
const connection = () => (navigator as { connection?: { type?: string; saveData?: boolean } }).connection

/** Gives back the function that ends it. */
export function onNetworkChange(handler: (type: NetworkType) => void): () => void {
  const stopper = new AbortController()
  let latest = Promise.resolve<NetworkType>('unknown')
  const report = async () => {
    // One after the other: where what is asked at the loss is answered late, it would hide that the network is back.
    latest = latest.then(readNetworkType)
    handler(await latest)
  }
  for (const name of ['online', 'offline']) window.addEventListener(name, () => void report(), stopper)
  return () => stopper.abort()
}

/** Surer than what the browser says: a machine without a network may serve the app itself, and a phone's Wi-Fi may lead nowhere. */
export async function reachesOwnServer(): Promise<boolean> {
  try {
    await fetch(location.origin, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(3000) })
    return true
  } catch {
    return false
  }
}
