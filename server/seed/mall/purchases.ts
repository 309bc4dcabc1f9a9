/*
 * Holds a hand-written purchase history for six demo buyers, as plain data without any logic. An
 * entry names its buyer, its age and its order status, then lists the goods and, where there is
 * one, the refund conversation. Time is relative, so the history keeps its age whenever the seed
 * data is built, and deadlines that depend on the age stay meaningful. The status and refund state
 * take their types from the record modules, so a value those modules don't allow fails type
 * checking.
 */
import type { Order } from '../../records/orders.ts'
import type { RefundState } from '../../records/refunds.ts'
import type { Name } from '../names.ts'

/**
 * One checkout rather than one stored order, so the buyer, age and status are shared by all its
 * lines. A refund belongs to the first line only, which makes the order of lines matter. In the
 * purchase from 21 days ago the refund is about the litter box; swapping it with the cat litter
 * would attach the same complaint to the wrong goods.
 */
export interface Purchase {
  buyer: Name
  /**
   * Fractions are allowed and needed for fresh orders: 0.04 days is about 58 minutes, 0.3 days is
   * a little over seven hours. Larger means older.
   */
  daysAgo: number
  /**
   * Borrowed from the order record instead of being spelled out again, so the two can't drift
   * apart.
   */
  status: Order['status']
  /** The goods, the values of their specs, the quantity and the buyer's note. Goods from several shops become several orders. */
  lines: [goods: string, specs: string, quantity: number, remark?: string][]
  /**
   * The buyer's refund request for the first line. In the states 0, 6 and 7, the order must be recent. Otherwise, the seller's deadline would
   * already be over.
   */
  refund?: { state: RefundState; type: 1 | 2; reason: string; words: string; answer?: string }
}

/**
 * The rows are grouped by buyer but not strictly sorted by age: linxia's purchase from 8 days ago
 * follows the one from 30 days ago. Status and refund have to agree when a row is edited. Refund
 * state '9' goes with status 60 here, state '0' is the one state without a seller's answer, '7'
 * occurs with type 1, and '5' and '6' occur with type 2. Rows with status 0 or 10 carry no refund.
 */
export const purchases: Purchase[] = [
  { buyer: 'linxia', daysAgo: 0.04, status: 10, lines: [['鸡肉冻干双拼全价猫粮', '鸡肉/3kg', 1], ['猫主食罐 85g×6', '三种口味', 2]] },
  { buyer: 'linxia', daysAgo: 0.4, status: 20, lines: [['波浪猫抓板，抓完还能躺', '原木/大号', 1]], refund: { state: '0', type: 1, reason: '拍错或多拍', words: '应该买小号的，家里放不下，还没发货的话请退给我。' } },
  { buyer: 'linxia', daysAgo: 0.9, status: 20, lines: [['静音循环饮水机', '标准款', 1, '周末才在家，麻烦周五发'], ['饮水机滤芯四片装', '', 1]] },
  { buyer: 'linxia', daysAgo: 3, status: 40, lines: [['可拆洗圆窝', '蓝色/大号', 1, '别压得太扁，它会生气']] },
  { buyer: 'linxia', daysAgo: 6, status: 40, lines: [['猫主食罐 85g×6', '只要鸡肉', 2]], refund: { state: '5', type: 2, reason: '商品破损', words: '两罐凹进去了，拉环拉不开。猫在旁边等了十分钟，很有意见。', answer: '实在抱歉，请寄回来，运费我们出。' } },
  { buyer: 'linxia', daysAgo: 12, status: 50, lines: [['羽毛逗猫棒，可换头', '紫色', 2]] },
  { buyer: 'linxia', daysAgo: 21, status: 50, lines: [['半封闭大号猫砂盆', '雾蓝', 1], ['豆腐猫砂 6L', '绿茶', 4]], refund: { state: '2', type: 2, reason: '不想要了', words: '颜色和地板不搭。', answer: '猫砂盆已经用过了，没有办法再卖给别人，请理解。' } },
  { buyer: 'linxia', daysAgo: 30, status: 0, lines: [['波浪猫抓板，抓完还能躺', '深灰/小号', 1]] },
  { buyer: 'linxia', daysAgo: 8, status: 50, lines: [['冻干鸡胸肉小罐', '鸡胸/150g', 1], ['蛋黄小方', '', 2]], refund: { state: '6', type: 2, reason: '商品与描述不符', words: '罐子上写的是鹌鹑，不是鸡胸。', answer: '发错口味了，对不起，请寄回来换钱。' } },
  { buyer: 'linxia', daysAgo: 3.5, status: 50, lines: [['珊瑚绒小毯子', '珊瑚', 1]], refund: { state: '7', type: 1, reason: '没有按时发货', words: '等了两天才到，说好的当天送到。', answer: '快递耽误了，退你这件的钱，毯子留着用。' } },
  { buyer: 'linxia', daysAgo: 66, status: 60, lines: [['铃铛小老鼠', '灰色/五只', 1]], refund: { state: '9', type: 1, reason: '发错货', words: '打开是五个毛线球。', answer: '退款给你，毛线球送给它。' } },
  { buyer: 'linxia', daysAgo: 95, status: 50, lines: [['三文鱼无谷全价猫粮 1.8kg', '', 2]] },
  { buyer: 'linxia', daysAgo: 140, status: 50, lines: [['去浮毛针梳', '薄荷', 1], ['慢食碗', '粉色', 1], ['豆腐猫砂 6L', '原味', 2]] },

  { buyer: 'achen', daysAgo: 0.3, status: 10, lines: [['反光牵引绳，手感不勒', '橙色/2米/中型犬', 1], ['牛肉粒训练零食', '', 3]] },
  { buyer: 'achen', daysAgo: 2, status: 40, lines: [['随行水杯，一按就喝', '550ml', 1], ['刻名字项圈', '紫色', 1, '刻“闪电”，电话138****0002']] },
  { buyer: 'achen', daysAgo: 2.3, status: 50, lines: [['耐咬弹力球', '三件套', 2]], refund: { state: '0', type: 1, reason: '商品破损', words: '有一个球是瘪的，闪电看了我一眼。' } },
  { buyer: 'achen', daysAgo: 33, status: 50, lines: [['鸭肉梨全价狗粮', '中大型犬/10kg', 1]] },

  { buyer: 'xiaoman', daysAgo: 1.5, status: 20, lines: [['鸡肉南瓜鲜食盒', '鳕鱼西兰花', 4]] },
  { buyer: 'xiaoman', daysAgo: 9, status: 50, lines: [['室内成猫体重管理粮', '', 1]] },
  { buyer: 'xiaoman', daysAgo: 25, status: 60, lines: [['温和香波，猫狗都能用', '玫瑰', 1]], refund: { state: '9', type: 2, reason: '不想要了', words: '煤球闻了一下，绕着走了三天。', answer: '没有开封的话，寄回来就退款。' } },

  { buyer: 'suyi', daysAgo: 0.1, status: 10, lines: [['珊瑚绒小毯子', '灰蓝', 2]] },
  { buyer: 'suyi', daysAgo: 8, status: 40, lines: [['可拆洗圆窝', '灰色/中号', 1]], refund: { state: '5', type: 2, reason: '拍错或多拍', words: '布偶比我以为的大，要换大号。', answer: '寄回来吧，先退款，再拍大号。' } },
  { buyer: 'moli', daysAgo: 0.5, status: 20, lines: [['豆腐猫砂 6L', '水蜜桃', 4, '送到请轻放，它在睡觉'], ['慢食碗', '蓝色', 1]] },
  { buyer: 'nana', daysAgo: 0.7, status: 20, lines: [['铃铛小老鼠', '棕色/五只', 1]] },
  { buyer: 'nana', daysAgo: 7, status: 50, lines: [['半封闭大号猫砂盆', '薄荷', 1]], refund: { state: '6', type: 2, reason: '商品破损', words: '边上裂了一道，没有用过。', answer: '路上摔坏了，对不起。' } },
]
