import { shallowRef } from 'vue'

// The player for short sounds. The app has only one: a new sound stops the current one.

/** The callbacks of the code that has started a sound. */
interface Owner {
  onPlay?: () => void
  onEnded?: () => void
  /** Called if the sound is stopped, fails, or is replaced by another one. */
  onStop?: () => void
}

const player = new Audio()
/** The address of the sound that is playing or loading. Empty if there is none. */
export const playing = shallowRef('')
let source = ''
let owner: Owner | undefined

player.onplay = () => {
  const { onPlay } = owner ?? {}
  if (owner) owner.onPlay = undefined
  onPlay?.()
}
player.onended = () => release()?.onEnded?.()
player.onerror = () => owner && fail(owner, player.error)

// iPhones only play a sound without a tap if the player was loaded during an earlier tap. So the first tap in the app loads the player.
// From then on, incoming calls, messages and gifts can be heard.
document.addEventListener('click', () => getPaused() && player.load(), { once: true, capture: true })

/** Plays a sound once. If it is already playing, stops it. */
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

/** Returns whether no sound is playing or loading. */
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
  // Setting a new address makes the player drop pending events of the previous sound.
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
