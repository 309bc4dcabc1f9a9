import { picture } from './album.ts'
import { idOf } from './ids.ts'
import { groups } from './topics.ts'

/** The categories of group chats, with their subcategories. */
const tree: Record<keyof typeof groups, string> = {
  猫猫: '橘猫 布偶 英短美短 田园猫 新手养猫',
  狗狗: '柯基 金毛拉布拉多 柴犬 二哈 训犬',
  小宠: '兔兔 仓鼠 荷兰猪 鸟类 爬宠 水族',
  吃喝: '自制鲜食 粮和罐头 零食',
  健康: '控制体重 疫苗驱虫 老年宠物 皮肤毛发',
  出门: '晨练遛狗 露营徒步 友好地点',
  一起玩: '拍照 领养 手工 闲聊',
}

const labelId = (name: string) => idOf('groupLabel', name)

export const groupLabels = Object.entries(groups).map(([name, image]) => {
  const img = picture(image).mediaUrl
  const below = tree[name as keyof typeof groups].split(' ').map((each) => ({ id: labelId(each), name: each, img }))
  return { id: labelId(name), name, img, below }
})

const names = new Map(groupLabels.flatMap(({ id, name, below }) => [{ id, name }, ...below].map((label) => [label.id, label.name])))

export function labelNameOf(id = ''): string | undefined {
  return names.get(id)
}
