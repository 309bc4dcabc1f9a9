import type { DictRow } from '../../../src/api/system.ts'
import { refuse, type Family } from '../../family.ts'

const dictionaries = new Map([
  ['cat_article_type', rows('养猫', '养狗', '小宠', '健康', '训练', '美食')],
  // The value is the text itself, because buyers and sellers read the value in the refund request.
  ['cat_order_refund_msg', ['不想要了', '拍错或多拍', '商品与描述不符', '商品破损', '发错货', '没有按时发货', '其他原因'].map((reason) => ({ dictLabel: reason, dictValue: reason }))],
])

export default {
  getByType: ({ input }): DictRow[] => dictionaries.get(input.text('type')) ?? refuse('没有这个字典'),
} satisfies Family

function rows(...labels: string[]): DictRow[] {
  return labels.map((dictLabel, index) => ({ dictLabel, dictValue: String(index + 1) }))
}
