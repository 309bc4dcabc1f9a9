import { animal } from './animals.ts'
import { looks } from './looks.ts'
import { hill, moon, pine, stars } from './nature.ts'
import { at, box, fading, glow, randomFrom, startPicture } from './shapes.ts'

/** Two friends look at the moon: the app's picture above its login, dark enough for white words. */
export function drawEvening(): { width: number; height: number; svg: string } {
  startPicture()
  const random = randomFrom('evening')
  const [width, height] = [1125, 780]
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
    fading(['#36457a', '#6f6a9e', '#e79f8c', '#f9cf94'], (fill) => box(0, 0, width, height, fill)) +
    stars(width, height * 0.5, random, 34) +
    moon(905, 210, 52) +
    glow(860, 640, 420, '#ffe3a6', 0.35) +
    hill(width, height, 590, '#8d6f93', random, 110) +
    at(70, 640, pine(0, 0, 1.15, '#6f5a86')) +
    pine(210, 650, 0.8, '#7a628b') +
    hill(width, height, 670, '#6d5680', random, 70) +
    at(700, 735, animal(looks.chaiqi, 'back', 'open'), { size: 1.02 }) +
    at(920, 738, animal(looks.tangyuan, 'back', 'open'), { size: 0.86, isMirrored: true }) +
    '</svg>'
  return { width, height, svg }
}
