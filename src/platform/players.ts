import { systemInfo } from './system'

/**
 * Without these prepared elements, videos on iPhones would start without sound after a swipe. Sound is only allowed if a tap has turned on
 * the sound of the video element. So each tap does this for all paused elements, including spare ones.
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
  // An element keeps the state of the browser's controls, so an element with controls isn't reused.
  if (player.controls) players.delete(player)
  else if (players.has(player)) spare.push(player)
}
