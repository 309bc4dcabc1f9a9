import { systemInfo } from './system'

/**
 * The video elements of the app. On iPhones, a video can start by itself with sound only if the sound of its element was turned on during a
 * tap. So each tap creates spare elements, and turns the sound of all paused elements off and on. Elements are reused, so that videos also
 * have sound when the user swipes from one to the next.
 */
const players = new Set<HTMLVideoElement>()
const spare: HTMLVideoElement[] = []
/** The number of spare elements. The page with full-screen videos uses up to eleven, and one more after a swipe. */
const enough = 12

export function readyPlayers(): void {
  if (systemInfo.platform === 'ios') addEventListener('click', free, true)
}

function free(): void {
  while (spare.length < enough) {
    const player = document.createElement('video')
    players.add(player)
    spare.push(player)
  }
  for (const player of players) {
    if (!player.paused) continue
    player.muted = !player.muted
    player.muted = !player.muted
  }
}

export function takePlayer(): HTMLVideoElement {
  const player = spare.pop() ?? document.createElement('video')
  if (systemInfo.platform === 'ios') players.add(player)
  return player
}

/** Takes an element back. Removing the address of its video frees the decoder and the loaded data. */
export function returnPlayer(player: HTMLVideoElement): void {
  player.removeAttribute('src')
  player.load()
  // An element that has shown the browser's controls keeps their state, so it isn't reused.
  if (player.controls) players.delete(player)
  else if (players.has(player)) spare.push(player)
}
