import type { Family } from '../../family.ts'
import { shuffled } from '../../seed/chance.ts'

const moods = ['爱晒太阳的', '不想上班的', '今天也很困的', '偷吃罐头的', '追尾巴的', '会打呼噜的', '离家出走的', '装睡的']
const animals = ['橘猫', '奶牛猫', '柴犬', '柯基', '布偶', '仓鼠', '玄凤', '垂耳兔', '金毛', '三花']
const names = moods.flatMap((mood) => animals.map((animal) => mood + animal))

export default {
  randomUserName: ({ input }): string[] => shuffled(names).slice(0, input.number('count', 4)),
} satisfies Family
