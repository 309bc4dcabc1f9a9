import { animal } from './animals.ts'
import { looks, smallLooks } from './looks.ts'
import { cloud, flower, hill, sun, tree } from './nature.ts'
import { at, between, box, circle, fading, pictureOf, randomFrom, times, type Picture, type Random } from './shapes.ts'
import { smallAnimal } from './smallAnimals.ts'

const [w, h] = [750, 1400]

const words = (lines: string[], note: string, colour: string) =>
  `<g font-family="Noto Sans CJK SC" fill="${colour}" text-anchor="middle">` +
  times(lines.length, (index) => `<text x="375" y="${230 + index * 92}" font-size="72" font-weight="700">${lines[index]}</text>`) +
  `<text x="375" y="${230 + lines.length * 92 - 16}" font-size="32" opacity=".86">${note}</text></g>`

/** Posters with which users invite their friends. Their order sets the file names: the first poster is `posters1.jpg`. */
export const posters: ((random: Random) => string)[] = [
  (random) =>
    fading(['#ffd36b', '#fff1cf'], (fill) => box(0, 0, w, h, fill)) +
    sun(600, 570, 60) +
    cloud(170, 560, 1.2) +
    hill(w, h, 900, '#f7d488', random, 120) +
    hill(w, h, 1060, '#b7cf7c', random, 40) +
    words(['来晒晒', '你家主子'], '每天都有人等着看它', '#8a5a1c') +
    at(230, 1260, animal(looks.jimao, 'sit', 'happy'), { size: 1.5 }) +
    at(530, 1276, animal(looks.buding, 'sit', 'wink'), { size: 1.4, isMirrored: true }) +
    times(7, (index) => flower(50 + index * 110, 1394, 1, ['#fffaf2', '#f6a7b3', '#f08c5a'][index % 3] ?? '#fff', '#7fa055')),
  (random) =>
    fading(['#a9cbe6', '#eef5f8'], (fill) => box(0, 0, w, h, fill)) +
    hill(w, h, 880, '#d6e5f0', random, 130) +
    hill(w, h, 1080, '#ffffff', random, 40) +
    words(['这个冬天', '抱团取暖'], '养宠的人都在这里', '#3f5f86') +
    at(250, 1290, animal({ ...looks.chaiqi, neck: { kind: 'scarf', colour: '#d9604f' } }, 'sit', 'happy'), { size: 1.6 }) +
    at(560, 1306, animal({ ...looks.tangyuan, neck: { kind: 'scarf', colour: '#5f8fb4' } }, 'sit', 'open'), { size: 1.3, isMirrored: true }) +
    times(60, () => circle(random() * w, random() * h, between(random, 4, 10), '#fff', 'opacity=".9"')),
  (random) =>
    fading(['#bfe3d6', '#f3f8e4'], (fill) => box(0, 0, w, h, fill)) +
    cloud(560, 580, 1.3) +
    hill(w, h, 900, '#c3dda4', random, 90) +
    tree(650, 1060, 1.25, '#86b77a', random) +
    hill(w, h, 1070, '#a5cf86', random, 30) +
    words(['新手养宠', '有问必答'], '先来的人，都愿意教你', '#3d7a6b') +
    at(260, 1270, animal(looks.bianbian, 'sit', 'happy'), { size: 1.5 }) +
    at(540, 1290, animal(looks.tutu, 'loaf', 'happy'), { size: 1.15 }) +
    at(420, 1350, smallAnimal(smallLooks.gaga, 'happy'), { size: 0.9 }),
]

export function drawPoster(index: number): Picture {
  return pictureOf(w, h, posters[index]?.(randomFrom(`poster ${index}`)) ?? '')
}
