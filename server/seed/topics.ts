import type { Name } from './names.ts'

/** The categories of topics, circles and group chats, each with its picture. */
export const groups = {
  猫猫: 'buding-avatar',
  狗狗: 'chaiqi-avatar',
  小宠: 'huasheng-avatar',
  吃喝: 'sign-bowl',
  健康: 'sign-kit',
  出门: 'sign-carrier',
  一起玩: 'sign-ball',
}

/** Each topic with its category, its creator and a short description. */
export const topics = {
  猫咪日常: ['猫猫', 'linxia', '没有大事发生，只有猫'],
  猫咪迷惑行为: ['猫猫', 'xiaoman', '它到底在想什么'],
  睡姿大赏: ['猫猫', 'suyi', '睡成什么样都算赢'],
  橘猫重量级: ['猫猫', 'linxia', '十只橘猫九只胖，还有一只压塌炕'],
  小猫成长记: ['猫猫', 'nana', '从巴掌大开始，一天一个样'],
  黑猫白猫: ['猫猫', 'xiaoman', '颜色不同，脾气一样'],
  汪星人日记: ['狗狗', 'laozhou', '每一天都是散步日'],
  拆家现场: ['狗狗', 'dalong', '先拍照，再生气'],
  训犬笔记: ['狗狗', 'fangfang', '慢慢教，都能学会'],
  微笑天使: ['狗狗', 'xueqiu', '笑一个给大家看看'],
  短腿联盟: ['狗狗', 'shiyu', '离地五厘米的快乐'],
  兔兔生活: ['小宠', 'kiki', '安静，但不代表没脾气'],
  仓鼠囤粮记: ['小宠', 'haozi', '今天又藏了多少'],
  鸟鸟会说话: ['小宠', 'douya', '说什么不重要，大声就行'],
  水里和壳里: ['小宠', 'manman', '鱼、龟和其他慢性子'],
  自制鲜食: ['吃喝', 'chenma', '给毛孩子做饭的人都在这里'],
  空碗挑战: ['吃喝', 'doudou', '三十秒，干干净净'],
  洗澡大作战: ['健康', 'kiki', '一场没有赢家的战争'],
  看病经验: ['健康', 'doctorxu', '走过的路，说给后来的人听'],
  疫苗驱虫: ['健康', 'doctorxu', '按时打，按时记'],
  带宠出行: ['出门', 'dalong', '能去的地方越来越多'],
  露营: ['出门', 'dalong', '星星、火和一只狗'],
  海边: ['出门', 'qiqi', '沙子会跟你回家'],
  毛孩子生日: ['一起玩', 'helper', '又大一岁，又可爱一点'],
  多宠家庭: ['一起玩', 'linxia', '和平共处的第无数天'],
  领养代替购买: ['一起玩', 'shelter', '给它一个家'],
  上镜瞬间: ['一起玩', 'abu', '按下快门的那一秒'],
} satisfies Record<string, [group: keyof typeof groups, author: Name, brief: string]>

export type Topic = keyof typeof topics
