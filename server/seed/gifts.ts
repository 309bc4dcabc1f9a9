import type { GiftInfo } from '../../src/api/gift.ts'
import type { Pendant, PendantCatalogue } from '../../src/api/pendant.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'

/** All gifts. `scripts/draw-gifts.ts` creates their animations. */
export const gifts: GiftInfo[] = [
  gift('gift-fish', '小鱼干', 50),
  gift('gift-bone', '磨牙棒', 100),
  gift('gift-yarn', '毛线球', 200),
  gift('gift-rose', '玫瑰', 300),
  gift('gift-drumstick', '大鸡腿', 500),
  gift('gift-bear', '小熊', 800),
  gift('gift-cake', '蛋糕', 1200),
  gift('gift-crown', '皇冠', 5000),
  gift('gift-clover', '四叶草', 20),
  gift('gift-lollipop', '棒棒糖', 66),
  gift('gift-sunflower', '向日葵', 250),
  gift('gift-balloon', '气球', 360),
  gift('gift-bouquet', '花束', 880),
  gift('gift-rainbow', '彩虹', 1314),
  gift('gift-rocket', '火箭', 6660),
  gift('gift-castle', '城堡', 9990),
]

const kinds: Record<string, Pendant[]> = {
  毛孩子: [pendant('pendant-cat', '猫耳朵'), pendant('pendant-dog', '垂耳狗'), pendant('pendant-rabbit', '小白兔'), pendant('pendant-paws', '一圈爪印')],
  四季: [pendant('pendant-spring', '樱花'), pendant('pendant-summer', '海边'), pendant('pendant-autumn', '落叶'), pendant('pendant-winter', '初雪')],
  节日: [pendant('pendant-newYear', '灯笼'), pendant('pendant-birthday', '生日快乐'), pendant('pendant-moon', '中秋月'), pendant('pendant-santa', '圣诞帽')],
  荣誉: [pendant('pendant-crown', '小王冠'), pendant('pendant-laurel', '金桂冠'), pendant('pendant-stars', '群星')],
}

export const allPendants = Object.values(kinds).flat()

export const pendants: PendantCatalogue = {
  headTypes: Object.keys(kinds).map((name) => ({ id: idOf('pendantKind', name), name })),
  typeHeadList: Object.fromEntries(Object.entries(kinds).map(([name, list]) => [idOf('pendantKind', name), list])),
}

function gift(icon: string, name: string, canNumber: number): GiftInfo {
  return { id: idOf('gift', name), name, iconUrl: picture(icon).mediaUrl, canNumber, svgaUrl: `/world/gifts/${icon.replace('gift-', '')}.svga` }
}

function pendant(icon: string, name: string): Pendant {
  return { id: idOf('pendant', name), name, iconUrl: picture(icon).mediaUrl }
}
