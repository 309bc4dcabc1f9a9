import { animal } from './animals.ts'
import { goods } from './goods.ts'
import { looks, smallLooks } from './looks.ts'
import { at, between, both, box, circle, darker, ellipse, fading, faint, stroke, times, type Random } from './shapes.ts'
import { smallAnimal } from './smallAnimals.ts'
import { cloud, flower, hill, sun, tree } from './nature.ts'
import { prizes } from './rewards.ts'
import { balloon } from './toys.ts'

const print = (x: number, y: number, size: number, turn: number) =>
  at(x, y, ellipse(0, 12, 20, 16, '#fff') + both(ellipse(-22, -8, 8, 11, '#fff') + ellipse(-8, -20, 8, 11, '#fff')), { size, turn })

const words = (x: number, y: number, title: string, line: string, colour: string) =>
  `<g font-family="Noto Sans CJK SC" fill="${colour}"><text x="${x}" y="${y}" font-size="66" font-weight="700">${title}</text>` +
  `<text x="${x + 3}" y="${y + 62}" font-size="32" opacity=".86">${line}</text></g>`

/** Draws a product of the mall. */
const ware = (name: string, x: number, y: number, size: number, colour?: string) => at(x, y, goods[name]?.draw(colour ?? goods[name].colour) ?? '', { size })

/** A speech bubble with three dots. Its sharp corner is at the bottom, on the left or on the right. */
const bubble = (x: number, y: number, width: number, colour: string, isRight: boolean) =>
  box(x, y, width, 84, colour, 42) +
  box(isRight ? x + width - 40 : x, y + 44, 40, 40, colour, 8) +
  times(3, (index) => circle(x + width / 2 + (index - 1) * 34, y + 42, 8, '#8a5a1c', 'opacity=".5"'))

export const bannerSize = [1035, 414] as const

/** Wide pictures with a slogan. */
export const banners = {
  winter: (random: Random) =>
    fading(['#a9cbe6', '#e6f0f6'], (fill) => box(0, 0, 1035, 414, fill)) +
    hill(1035, 414, 330, '#d6e5f0', random, 90) +
    hill(1035, 414, 372, '#ffffff', random, 40) +
    words(70, 190, '冬日毛孩子', '晒出TA最暖的一刻', '#3f5f86') +
    at(700, 392, animal({ ...looks.chaiqi, neck: { kind: 'scarf', colour: '#d9604f' } }, 'sit', 'happy'), { size: 1.02 }) +
    at(900, 396, animal({ ...looks.tangyuan, neck: { kind: 'scarf', colour: '#5f8fb4' } }, 'sit', 'open'), {
      size: 0.86,
      isMirrored: true,
    }) +
    times(50, () => circle(random() * 1035, random() * 414, between(random, 3, 8), '#fff', 'opacity=".9"')),
  news: () =>
    fading(['#bfe3d6', '#e7f5ea'], (fill) => box(0, 0, 1035, 414, fill)) +
    words(70, 190, '社区公告栏', '新活动和新消息都在这里', '#3d7a6b') +
    at(640, 250, box(-110, -110, 220, 170, '#b98552', 14) + box(-96, -96, 192, 142, '#f3dcb4', 8) + box(-70, 60, 14, 100, '#b98552', 4) + box(56, 60, 14, 100, '#b98552', 4)) +
    at(596, 206, box(-34, -40, 68, 80, '#fffaf2', 4) + box(-22, -22, 44, 8, '#9ccbb9', 4) + box(-22, -4, 44, 8, '#9ccbb9', 4) + circle(0, -36, 7, '#d9604f'), { turn: -5 }) +
    at(686, 204, box(-32, -36, 64, 72, '#ffe9b0', 4) + circle(0, -32, 7, '#5f8fb4'), { turn: 6 }) +
    print(686, 208, 0.7, 10) +
    at(880, 396, animal(looks.boluo, 'sit', 'wide'), { size: 1.06 }),
  walk: (random: Random) =>
    fading(['#aadcf0', '#f6f3d8'], (fill) => box(0, 0, 1035, 414, fill)) +
    sun(540, 80, 34) +
    cloud(660, 90, 0.8) +
    hill(1035, 414, 300, '#c3dda4', random, 50) +
    tree(980, 330, 1, '#86b77a', random) +
    hill(1035, 414, 346, '#a5cf86', random, 20) +
    words(70, 180, '周末去哪儿遛', '同城毛孩子聚会开始报名', '#4f7a4a') +
    at(640, 392, animal(looks.duanduan, 'run', 'happy'), { size: 0.84 }) +
    at(860, 392, animal(looks.jimao, 'run', 'happy'), { size: 0.98 }) +
    times(5, (index) => flower(60 + index * 90, 410, 0.6, index % 2 ? '#fffaf2' : '#f6b7c0', '#6f9f62')),
  food: () =>
    fading(['#fbd9a8', '#fdf0d6'], (fill) => box(0, 0, 1035, 414, fill)) +
    times(12, (index) => print(60 + index * 90, index % 2 ? 60 : 360, 0.7, index * 24)) +
    words(70, 190, '今天吃什么', '自制鲜食菜谱大集合', '#a3622c') +
    at(760, 392, animal(looks.buding, 'loaf', 'happy'), { size: 1.05 }) +
    at(950, 400, smallAnimal(smallLooks.huasheng, 'happy'), { size: 0.78 }),
  groups: () =>
    fading(['#ffe2a6', '#fff5dc'], (fill) => box(0, 0, 1035, 414, fill)) +
    words(70, 190, '群聊广场', '养什么，都有人一起聊', '#8a5a1c') +
    bubble(600, 30, 170, '#fff', false) +
    bubble(800, 56, 140, '#fbc02d', true) +
    at(590, 400, animal(looks.buding, 'sit', 'happy'), { size: 0.7 }) +
    at(745, 404, animal(looks.tutu, 'sit', 'happy'), { size: 0.58 }) +
    at(905, 400, animal(looks.bianbian, 'sit', 'wink'), { size: 0.72, isMirrored: true }),
  forum: () =>
    fading(['#f9cdb0', '#fdf1dc'], (fill) => box(0, 0, 1035, 414, fill)) +
    words(70, 190, '有问必答', '问题交给大家，悬赏用罐头', '#8f4a33') +
    at(600, 130, '<text font-family="Noto Sans CJK SC" font-size="170" font-weight="700" text-anchor="middle" fill="#fff">？</text>', { turn: -12 }) +
    bubble(800, 40, 150, '#fbc02d', true) +
    at(680, 398, animal(looks.xuegao, 'sit', 'wide'), { size: 0.84 }) +
    at(890, 400, animal(looks.jimao, 'sit', 'happy'), { size: 0.9, isMirrored: true }),
  soft: (random: Random) =>
    fading(['#f3c3a8', '#fbe6d8'], (fill) => box(0, 0, 1035, 414, fill)) +
    circle(800, 200, 220, '#fff4e6', 'opacity=".6"') +
    times(14, () => circle(random() * 560, random() * 414, between(random, 3, 6), '#fffaf2', 'opacity=".8"')) +
    words(70, 190, '冬天要软一点', '窝和毯子都在这里', '#8f4a33') +
    ware('bed', 780, 290, 1.5) +
    at(790, 318, animal(looks.buding, 'curled', 'asleep'), { size: 1 }),
  meal: () =>
    fading(['#f7dc9c', '#fdf3d9'], (fill) => box(0, 0, 1035, 414, fill)) +
    words(70, 190, '换粮不着急', '新粮混旧粮，慢慢来七天', '#8a5a1c') +
    ware('salmon', 680, 216, 0.86) +
    ware('chicken', 860, 228, 0.9),
  road: (random: Random) =>
    fading(['#b5dbe6', '#eef4dc'], (fill) => box(0, 0, 1035, 414, fill)) +
    hill(1035, 414, 330, '#c3dda4', random, 40) +
    words(70, 180, '带上它再出发', '牵引绳、航空箱、水杯', '#3f6f78') +
    ware('carrier', 660, 262, 0.94, '#ee8e72') +
    at(880, 392, animal(looks.erha, 'sit', 'happy'), { size: 1 }),
  friends: () =>
    fading(['#bfe0ea', '#fdf1d2'], (fill) => box(0, 0, 1035, 414, fill)) +
    times(10, (index) => print(60 + index * 104, index % 2 ? 56 : 366, 0.6, index * 31)) +
    words(70, 190, '喊上朋友一起', '把海报发给同样养宠的人', '#3f6f78') +
    at(640, 396, animal(looks.chaiqi, 'sit', 'happy'), { size: 0.9 }) +
    at(790, 400, animal(looks.tutu, 'sit', 'happy'), { size: 0.66 }) +
    at(930, 396, animal(looks.tangyuan, 'sit', 'wink'), { size: 0.84, isMirrored: true }),
  creator: () =>
    fading(['#d9cdf0', '#f4e4ee'], (fill) => box(0, 0, 1035, 414, fill)) +
    balloon(600, 120, '#f08a8a', 200) +
    balloon(980, 100, '#f2c14e', 200) +
    words(70, 190, '创作者计划', '认真写的内容会被看见', '#6b5598') +
    at(800, 396, animal(looks.huahua, 'sit', 'wink'), { size: 1.1 }),
  wheel: () =>
    fading(['#ffd76b', '#fff1cc'], (fill) => box(0, 0, 1035, 414, fill)) +
    words(70, 190, '幸运转盘', '每一次都有奖品', '#7a5200') +
    at(470, 40, times(9, (cell) => box((cell % 3) * 114, Math.floor(cell / 3) * 114, 106, 106, cell === 4 ? '#fbc02d' : '#fffaf0', 20))) +
    [prizes.envelope, prizes.tickets, prizes.can, prizes.ticket, '', prizes.can, prizes.can, prizes.envelopes, prizes.cans]
      .map((drawing, cell) => at(487 + (cell % 3) * 114, 57 + Math.floor(cell / 3) * 114, drawing, { size: 0.45 }))
      .join('') +
    at(637, 207, print(0, 0, 0.8, 0)) +
    at(920, 396, animal(looks.buding, 'sit', 'wide'), { size: 0.9, isMirrored: true }),
  tasks: () =>
    fading(['#bfe0c8', '#f0f6e2'], (fill) => box(0, 0, 1035, 414, fill)) +
    words(70, 190, '任务中心', '每天签到，攒一罐好吃的', '#3d6f4c') +
    at(560, 150, prizes.cans, { size: 1.5 }) +
    at(900, 396, animal(looks.chaiqi, 'sit', 'happy'), { size: 1.02, isMirrored: true }),
}

/** The picture on the splash screen. */
export function startPicture(random: Random): string {
  const [w, h] = [900, 1500]
  return (
    fading(['#ffd36b', '#ffe9b0', '#fff6e0'], (fill) => box(0, 0, w, h, fill)) +
    sun(690, 300, 84) +
    cloud(190, 260, 1.6) +
    cloud(620, 470, 1.1) +
    hill(w, h, 860, '#f7d488', random, 160) +
    hill(w, h, 960, '#d9d98a', random, 90) +
    tree(70, 1110, 2, '#a9c46f', random) +
    tree(860, 1070, 1.6, '#94b765', random) +
    hill(w, h, 1090, '#b7cf7c', random, 50) +
    '<g font-family="Noto Sans CJK SC" fill="#8a5a1c" text-anchor="middle"><text x="450" y="640" font-size="78" font-weight="700">分享主子的</text><text x="450" y="746" font-size="78" font-weight="700">美好世界</text></g>' +
    at(236, 1290, animal(looks.jimao, 'sit', 'happy'), { size: 1.5 }) +
    at(650, 1300, animal(looks.chaiqi, 'sit', 'wink'), { size: 1.34, isMirrored: true }) +
    at(450, 1390, animal(looks.buding, 'sit', 'open'), { size: 1.22 }) +
    at(770, 1410, animal(looks.tutu, 'loaf', 'happy'), { size: 0.86 }) +
    at(150, 1420, smallAnimal(smallLooks.huasheng, 'happy'), { size: 0.86 }) +
    at(600, 1440, smallAnimal(smallLooks.gaga, 'happy'), { size: 0.8 }) +
    times(9, (index) => flower(40 + index * 104, 1498, 1.05, ['#fffaf2', '#f6a7b3', '#f08c5a'][index % 3] ?? '#fff', '#7fa055')) +
    faint(stroke('M120 980q10-14 20 0q10-14 20 0M330 900q8-12 17 0q8-12 17 0', darker('#f7d488', 0.4), 5), 0.6)
  )
}
