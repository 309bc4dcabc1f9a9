import { animal } from './animals.ts'
import { looks } from './looks.ts'
import { hill, moon, pine } from './nature.ts'
import { at, between, box, circle, fading, glow, pictureOf, randomFrom, times, type Picture } from './shapes.ts'

/**
 * Draws the background of the login pages: a dog and a cat look at the moon. In the video, `moment` goes from 0 to 1. The pictures for 0
 * and 1 are equal, so that the video can be repeated.
 */
export function drawEvening(width: number, height: number, moment = 0): Picture {
  const random = randomFrom('moonlight')
  const swing = (rounds: number, start = 0) => Math.sin((moment * rounds + start) * Math.PI * 2)
  // The video is taller than the picture for the top of the page, so its ground is drawn lower by this distance.
  const ground = Math.round((height - 780) * 0.27)
  const scene =
    moon(905, 210, 52) +
    glow(860, 640 + ground, 420, '#ffe3a6', 0.35) +
    hill(width, height, 590 + ground, '#8d6f93', random, 110) +
    pine(70, 640 + ground, 1.15, '#6f5a86') +
    pine(210, 650 + ground, 0.8, '#7a628b') +
    hill(width, height, 670 + ground, '#6d5680', random, 70) +
    at(700, 735 + ground, animal(looks.chaiqi, 'back', 'open', { tail: swing(4) * 12, head: swing(1) * 4 }), { size: 1.02 }) +
    at(920, 738 + ground, animal(looks.tangyuan, 'back', 'open', { tail: swing(2) * 14, head: swing(1, 0.3) * 5 }), { size: 0.86, isMirrored: true })
  const stars = times(Math.round(height / 22), () => {
    const [x, y, size, start] = [random() * width, random() * height * 0.5, between(random, 1.6, 4), random()]
    return circle(x, y, size, '#fff8dc', `opacity="${(0.65 + 0.35 * swing(2, start)).toFixed(2)}"`)
  })
  const sky = fading(['#36457a', '#6f6a9e', '#e79f8c', '#f9cf94'], (fill) => box(0, 0, width, 780 + ground, fill))
  return pictureOf(width, height, sky + stars + scene)
}
