import { systemInfo } from './system'

/**
 * On iPhones, a video element can only play sound after a tap has turned its sound on. So each tap does this for all paused elements,
 * including spare ones. Otherwise the next video would start without sound after a swipe.
 */
const players = new Set<HTMLVideoElement>()
const spare: HTMLVideoElement[] = []
/** The number of spare elements: the page with full-screen videos uses up to eleven, and one more after a swipe. */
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

/** Takes an element back, and removes the address of its video to free the decoder and the loaded data. */
export function returnPlayer(player: HTMLVideoElement): void {
  player.removeAttribute('src')
  player.load()
  // An element keeps the state of the browser's controls, so an element with controls isn't reused.
  if (player.controls) players.delete(player)
  else if (players.has(player)) spare.push(player)
}
