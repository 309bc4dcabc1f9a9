import { shallowRef } from 'vue'

/** The app's one player for short sounds: a new sound takes over from the one that plays. */

/** Whoever has started a sound hears how it goes. */
interface Owner {
  onPlay?: () => void
  onEnded?: () => void
  /** Also told when the sound fails or another one takes over. */
  onStop?: () => void
}

const player = new Audio()
/** The address of what plays, from the tap on; empty while nothing does. */
export const playing = shallowRef('')
let source = ''
/** Who hears of the sound that plays now; nobody while nothing plays. */
let owner: Owner | undefined

player.onplay = () => {
  const { onPlay } = owner ?? {}
  if (owner) owner.onPlay = undefined
  onPlay?.()
}
player.onended = () => release()?.onEnded?.()
player.onerror = () => owner && fail(owner, player.error)

/**
 * An iPhone plays sounds without a tap only if a tap has loaded the player before. So the first tap does, and later calls ring, and
 * messages and gifts are heard. Nothing has an address yet, so nothing is fetched.
 */
document.addEventListener('click', () => getPaused() && player.load(), { once: true, capture: true })

/** Plays a sound to its end. Asking for the one that plays stops it. */
export function oncePlay(address: string, onPlay?: () => void, onEnded?: () => void, onStop?: () => void): void {
  if (owner && address === source) stop()
  else start(address, { onPlay, onEnded, onStop }, false)
}

export function loopPlay(address: string, onPlay?: () => void, onStop?: () => void): void {
  start(address, { onPlay, onStop }, true)
}

export function stop(): void {
  player.pause()
  release()?.onStop?.()
}

/** Whether nothing plays. */
export function getPaused(): boolean {
  return !owner
}

export function getSrc(): string {
  return source
}

function start(address: string, next: Owner, isLoop: boolean): void {
  const former = release()
  owner = next
  playing.value = source = address
  player.loop = isLoop
  // What the player still had to report of the former source is dropped here.
  player.src = address
  player.play().catch((error: unknown) => fail(next, error))
  former?.onStop?.()
}

function fail(whose: Owner, error: unknown): void {
  if (whose !== owner) return
  console.error('A sound could not be played', source, error)
  stop()
}

function release(): Owner | undefined {
  const former = owner
  owner = undefined
  playing.value = ''
  return former
}

export default { oncePlay, loopPlay, stop, getPaused, getSrc }
