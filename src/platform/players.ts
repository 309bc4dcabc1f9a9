import { systemInfo } from './system'

/**
 * The elements that play videos. An iPhone lets one play with sound by itself only if its sound was switched on during a tap. So
 * there every tap makes enough spare ones, and switches the sound of all that don't play. They are used again and again: whoever
 * swipes on hears the next video, too.
 */
const players = new Set<HTMLVideoElement>()
const spare: HTMLVideoElement[] = []
/** A page of videos holds eleven, and one more while the next comes. */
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

/** Until it has no address any more it would keep its decoder and its data. */
export function returnPlayer(player: HTMLVideoElement): void {
  player.removeAttribute('src')
  player.load()
  // The browser's own controls leave their state behind.
  if (player.controls) players.delete(player)
  else if (players.has(player)) spare.push(player)
}
