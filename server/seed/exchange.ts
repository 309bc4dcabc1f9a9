import type { ExchangeGoods } from '../../src/api/exchange.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'
import type { Name } from './names.ts'

/** Goods that users can get for cans. The app shows how often they were ordered: `exchangeCount` plus the number of stored orders. */
export const exchangeGoods = [
  goods('good-yarn-mint', '手绕毛线球两只', 260, 9.9, 1500, 5000, '羊毛线绕成，没有塑料芯。线头松了请剪掉，别让它吞下去。'),
  goods('good-mouse-rose', '会响的布老鼠', 320, 12.8, 862, 2000, '肚子里是纸，捏起来沙沙响。不含猫薄荷。'),
  goods('good-towel-rose', '速干小毛巾', 480, 16.9, 2310, 4000, '40×60厘米，一条擦干一只猫，大狗请准备三条。'),
  goods('good-bones-mint', '磨牙骨六根装', 650, 19.9, 431, 1000, '适合六个月以上的狗。啃的时候请在旁边看着。'),
  goods('good-collar-rose', '软皮铃铛项圈', 880, 29, 1208, 1208, '颈围20至30厘米，遇到拉扯会自己松开。'),
  goods('good-slowbowl-amber', '慢食碗', 1280, 39, 356, 800, '把两分钟的饭吃成十分钟。可以进洗碗机。'),
  goods('good-wand-blue', '羽毛逗猫棒', 390, 15, 998, 3000, '羽毛可以换，杆长45厘米。玩完请收进抽屉。'),
  goods('good-blanket-rose', '软绒小毯子', 1680, 59, 274, 500, '70×100厘米，掉毛的季节请和毛衣分开洗。'),
  goods('good-bottle-mint', '随行水杯', 2200, 49, 187, 600, '一按出水，喝剩的能流回去。350毫升。'),
  goods('good-comb-mint', '去浮毛梳', 960, 32, 643, 1500, '长毛短毛都能用。皮肤有伤口的时候先别梳。'),
  goods('good-fountain-blue', '静音饮水机', 6800, 159, 92, 300, '两升水，滤芯一片。水泵每月拆下来洗一次。'),
  goods('good-carrier-mint', '透气外出包', 9900, 219, 41, 200, '承重8公斤。第一次用，先放在家里让它自己走进去。'),
]

function goods(image: string, goodsName: string, canNumber: number, goodsMoney: number, exchangeCount: number, maxCount: number, words: string): Required<ExchangeGoods> {
  const content = `<p>${words}</p><p>每件由人工核对后寄出，颜色以收到的为准。</p>`
  return { exchangeGoodsId: idOf('exchangeGoods', goodsName), goodsName, image: picture(image).mediaUrl, canNumber, goodsMoney, exchangeCount, maxCount, content }
}

/**
 * Goods that some users have already ordered with cans, the oldest order first. When the demo data is created, the latest order isn't sent
 * yet.
 */
export const exchanges: { by: Name; goods: string; daysAgo: number }[] = [
  { by: 'suyi', goods: '去浮毛梳', daysAgo: 16 },
  { by: 'linxia', goods: '手绕毛线球两只', daysAgo: 9 },
  { by: 'xiaoman', goods: '会响的布老鼠', daysAgo: 4 },
  { by: 'linxia', goods: '羽毛逗猫棒', daysAgo: 0.6 },
]
