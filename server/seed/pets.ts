import type { Name } from './names.ts'

/**
 * `type`: 1 cat, 2 dog, 3 other. `sex`: 1 male, 2 female. `weight` is in grams. `age` is in days. `atHome` is the number of days since the
 * owner got the pet.
 */
type PetRow = [owner: Name, name: string, type: 1 | 2 | 3, variety: string, sex: 1 | 2, weight: number, age: number, atHome: number, motto: string]

/** The pets, by the name of their avatar picture. */
export const pets: Record<`${string}-avatar`, PetRow> = {
  'buding-avatar': ['linxia', '布丁', 1, '中华田园猫', 1, 7200, 1520, 1460, '不胖，是骨架大'],
  'tangyuan-avatar': ['linxia', '汤圆', 1, '中华田园猫', 2, 3900, 980, 900, '家里的安静担当'],
  'bianbian-avatar': ['achen', '闪电', 2, '边境牧羊犬', 1, 18500, 1100, 1030, '飞盘接得比人准'],
  'meiqiu-avatar': ['xiaoman', '煤球', 1, '中华田园猫', 2, 4300, 1380, 1290, '关灯以后只剩两只眼睛'],
  'jimao-avatar': ['laozhou', '大壮', 2, '金毛寻回犬', 1, 32000, 1890, 1830, '小区狗狗的大哥'],
  'naigai-avatar': ['suyi', '奶盖', 1, '布偶猫', 1, 6400, 1210, 1130, '脾气好到像假的'],
  'jingzhang-avatar': ['doctorxu', '警长', 1, '中华田园猫', 1, 5200, 2200, 2100, '诊所前台，不收费'],
  'xiaohu-avatar': ['jiangnan', '小虎', 1, '狸花猫', 1, 4800, 1750, 1500, '院子是它的，我是租客'],
  'dahuang-avatar': ['wangyi', '大黄', 2, '中华田园犬', 1, 17000, 2600, 2560, '看家九年，没丢过一棵葱'],
  'gaga-avatar': ['wangyi', '嘎嘎', 3, '柯尔鸭', 2, 900, 420, 400, '以为自己是狗'],
  'tutu-avatar': ['kiki', '兔兔', 3, '侏儒兔', 2, 1300, 760, 710, '跺脚表示不满'],
  'mantou-avatar': ['kiki', '馒头', 2, '比熊犬', 1, 5600, 1020, 950, '洗一次白三天'],
  'erha-avatar': ['dalong', '队长', 2, '西伯利亚雪橇犬', 1, 24000, 1300, 1240, '拆迁队唯一正式员工'],
  'lanlan-avatar': ['moli', '蓝蓝', 1, '英国短毛猫', 2, 4700, 1460, 1400, '看书时必须压住一页'],
  'duanduan-avatar': ['shiyu', '短短', 2, '威尔士柯基犬', 2, 11800, 890, 830, '腿短跑得快'],
  'huasheng-avatar': ['haozi', '花生', 3, '金丝熊', 1, 150, 330, 290, '腮帮子能装二十颗瓜子'],
  'zhima-avatar': ['haozi', '芝麻', 3, '三线仓鼠', 2, 45, 260, 230, '跑轮冠军'],
  'juanjuan-avatar': ['chenma', '卷卷', 2, '泰迪', 2, 4900, 2010, 1950, '厨房监工'],
  'huahua-avatar': ['nana', '花花', 1, '三花猫', 2, 4100, 1180, 1090, '脾气和颜值成正比'],
  'bige-avatar': ['fangfang', '比格', 2, '比格犬', 1, 12500, 1580, 1490, '考试得过满分的比格'],
  'chaiqi-avatar': ['qiqi', '七七', 2, '柴犬', 2, 9700, 1240, 1180, '回家要靠抱'],
  'xueqiu-avatar': ['xueqiu', '雪球', 2, '萨摩耶', 1, 26000, 1410, 1350, '微笑营业中'],
  'changchang-avatar': ['changchang', '肠肠', 2, '腊肠犬', 1, 8200, 1630, 1570, '下楼梯要人抱'],
  'niuniu-avatar': ['niuniu', '牛牛', 2, '法国斗牛犬', 1, 12000, 1150, 1080, '打呼不认账'],
  'banban-avatar': ['banban', '斑斑', 2, '混血犬', 2, 14000, 1700, 1100, '从救助站走到沙发上'],
  'boluo-avatar': ['boluo', '菠萝', 1, '中华田园猫', 1, 4500, 700, 640, '海边长大的猫不吃鱼'],
  'doudou-avatar': ['doudou', '豆豆', 1, '美国短毛猫', 1, 5800, 1330, 1270, '罐头开封三秒内到场'],
  'mianhua-avatar': ['mianhua', '棉花糖', 1, '长毛猫', 2, 4600, 1090, 1020, '每天掉一只自己'],
  'xuegao-avatar': ['xuegao', '雪糕', 1, '暹罗猫', 1, 4200, 840, 770, '话很多，都是抱怨'],
  'kele-avatar': ['kele', '可乐', 3, '垂耳兔', 1, 1900, 950, 890, '见到香菜就发光'],
  'huihui-avatar': ['huihui', '灰灰', 3, '道奇兔', 2, 1700, 620, 560, '跳高纪录六十厘米'],
  'bobo-avatar': ['bobo', '波波', 3, '豚鼠', 1, 980, 560, 510, '一天吃八顿草'],
  'liulian-avatar': ['liulian', '榴莲', 3, '非洲迷你刺猬', 1, 420, 480, 430, '生气的时候是个球'],
  'douya-avatar': ['douya', '豆芽', 3, '虎皮鹦鹉', 1, 38, 610, 580, '你好，吃饭没'],
  'lantian-avatar': ['douya', '蓝天', 3, '虎皮鹦鹉', 2, 36, 400, 380, '负责听豆芽说话'],
  'xiaotaiyang-avatar': ['yangyang', '小太阳', 3, '玄凤鹦鹉', 2, 92, 870, 830, '会吹半首生日歌'],
  'manman-avatar': ['manman', '慢慢', 3, '草龟', 1, 760, 3300, 3200, '冬天见不到我'],
  'jinyu-avatar': ['yugang', '锦绣', 3, '金鱼', 2, 60, 500, 470, '七秒记忆是谣言'],
  'lizi-avatar': ['doudou', '栗子', 1, '狸花猫', 1, 1100, 95, 22, '沙发的事，我可以解释'],
  'nuomi-avatar': ['nana', '糯米', 1, '中华田园猫', 2, 1600, 125, 24, '花花姐姐走到哪，我跟到哪'],
  'huajuan-avatar': ['yueliang', '花卷', 1, '三花猫', 2, 1200, 100, 38, '在等一个长期的家'],
}
