import { coupons } from '../../records/coupons.ts'
import { picture } from '../album.ts'
import { day, present } from '../chance.ts'
import { idOf, userIdOf } from '../ids.ts'
import type { Name } from '../names.ts'

interface Row {
  title: string
  usedAmount: number
  withAmount: number
  detail: string
  /** How many days ago the user received the coupon. */
  daysAgo: number
  /** How many days are left until the coupon expires. Negative if it has already expired. */
  daysLeft: number
  isUsed?: boolean
  icon?: string
}

const minute = 1 / 24 / 60

/** All coupons, the latest first. */
const rows: Row[] = [
  { title: '整点小惊喜', usedAmount: 3, withAmount: 20, detail: '全场可用，从领取起一小时内有效。', daysAgo: 26 * minute, daysLeft: 34 * minute },
  { title: '今晚加餐券', usedAmount: 5, withAmount: 39, detail: '零食罐头可用，当天有效，过期不补。', daysAgo: 0.4, daysLeft: 5.2 / 24 },
  { title: '囤粮券', usedAmount: 30, withAmount: 199, detail: '主粮和罐头可用，每单限用一张，不与其他优惠同享。', daysAgo: 2, daysLeft: 26 },
  { title: '包邮券', icon: 'sign-parcel', usedAmount: 8, withAmount: 0, detail: '抵扣一笔订单的邮费，偏远地区也可以用。', daysAgo: 6, daysLeft: 13 },
  { title: '第一次见面礼', usedAmount: 10, withAmount: 59, detail: '新朋友专享，全场可用。', daysAgo: 20, daysLeft: 60, isUsed: true },
  { title: '猫砂补给券', usedAmount: 6, withAmount: 69, detail: '猫砂和猫砂盆可用。', daysAgo: 33, daysLeft: -3 },
  { title: '换季洗澡券', usedAmount: 12, withAmount: 88, detail: '洗护和梳毛用品可用。', daysAgo: 40, daysLeft: 3, isUsed: true },
  { title: '暖窝券', usedAmount: 15, withAmount: 99, detail: '窝垫和毯子可用。', daysAgo: 52, daysLeft: -23 },
  { title: '出行装备券', usedAmount: 20, withAmount: 168, detail: '牵引绳、航空箱和水杯可用，出远门前记得用。', daysAgo: 75, daysLeft: -40 },
  { title: '毛孩子生日券', icon: 'sign-ticket', usedAmount: 18, withAmount: 100, detail: '生日当月有效，祝它又大一岁，又可爱一点。', daysAgo: 95, daysLeft: -65 },
  { title: '周末逛逛券', usedAmount: 4, withAmount: 30, detail: '周六和周日可用。', daysAgo: 100, daysLeft: -90, isUsed: true },
  { title: '玩具尝鲜券', usedAmount: 5, withAmount: 25, detail: '玩具和猫抓板可用。', daysAgo: 120, daysLeft: -95 },
]

/** How many coupons from `rows` each of these users gets, starting with the latest. */
const owners: Partial<Record<Name, number>> = { linxia: rows.length, achen: 7, xiaoman: 3 }

export function seedCoupons(): void {
  for (const [name, count = 0] of Object.entries(owners)) {
    for (const { daysAgo, daysLeft, icon, isUsed = false, ...row } of rows.slice(0, count).reverse()) {
      coupons.put({
        ...row, isUsed, icon: icon && picture(icon).mediaUrl,
        id: idOf('coupon', `${name} ${row.title}`),
        userId: userIdOf(name as Name),
        endDate: Math.floor(present + daysLeft * day),
        createDate: Math.floor(present - daysAgo * day),
      })
    }
  }
}
