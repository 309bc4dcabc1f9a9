/** The winners are made up, to show what users can win. */
const names = ['豆包妈', '爱吃鱼的咪咪', '三花与茶', '阿黄', '柯基小短腿', '奶盖不加糖', '胖虎他爹', 'Momo酱', '雪球', '遛弯的老陈', '一只大橘猫呀', '布丁家']
const texts = ['罐头200g', '抽奖卷x3', '补签卡', '罐头30g']

interface Winner {
  user: string
  prize: string
}

export const makeWinners = (): Winner[] => names.map((user) => ({ user, prize: texts[Math.floor(Math.random() * texts.length)] ?? '' }))

/** Replaces a part of a name with asterisks. A name with only one character stays as it is. */
export function secret(name: string): string {
  const letters = [...name]
  if (letters.length < 2) return name
  const shown = letters.length < 5 ? 1 : 2
  const hidden = Math.min(Math.max(letters.length - 2 * shown, 1), 3)
  const end = letters.length > 2 ? letters.slice(-shown) : []
  return [...letters.slice(0, shown), '*'.repeat(hidden), ...end].join('')
}
