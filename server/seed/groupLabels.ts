import { picture } from './album.ts'
import { idOf } from './ids.ts'

/** Categories of group chats, each with its picture and what lies below it. */
const tree = {
  猫猫: ['buding-avatar', '橘猫 布偶 英短美短 田园猫 新手养猫'],
  狗狗: ['chaiqi-avatar', '柯基 金毛拉布拉多 柴犬 二哈 训犬'],
  小宠: ['tutu-avatar', '兔兔 仓鼠 荷兰猪 鸟类 爬宠 水族'],
  吃喝: ['still-kibble-square', '自制鲜食 粮和罐头 零食'],
  健康: ['xiaohu-avatar-2', '控制体重 疫苗驱虫 老年宠物 皮肤毛发'],
  出门: ['bianbian-avatar', '晨练遛狗 露营徒步 友好地点'],
  一起玩: ['lantian-avatar', '拍照 领养 手工 闲聊'],
} satisfies Record<string, [picture: string, below: string]>

const labelId = (name: string) => idOf('groupLabel', name)

export const groupLabels = Object.entries(tree).map(([name, [img, below]]) => ({
  ...{ id: labelId(name), name, img: picture(img).mediaUrl },
  below: below.split(' ').map((each) => ({ id: labelId(each), name: each, img: picture(img).mediaUrl })),
}))

const names = new Map(groupLabels.flatMap(({ id, name, below }) => [{ id, name }, ...below].map((label) => [label.id, label.name])))

export function labelNameOf(id = ''): string | undefined {
  return names.get(id)
}
