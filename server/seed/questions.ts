/*
 * Holds the seed content of a pet question forum as plain data. Each question contains its answers
 * and each answer contains its comments, so nesting alone ties them together and no ids are needed
 * here. People and pictures are referred to by name, and the age of a question is counted back in
 * hours instead of being a fixed date. Answers and comments carry no times, so their place in the
 * array is the only order they have.
 */
import type { Name } from './names.ts'

/**
 * Only the author, age, title and views are required; a reader has to handle every other field
 * being undefined. A bounty and an adopted answer do not depend on each other: the question about
 * the 7.2 kg cat offers 50 g and has no adopted answer, while the one about the kitten scratching
 * the sofa has an adopted answer and no bounty.
 */
export interface Asked {
  /**
   * The asker can also speak in the comments under an answer, as linxia does below. Comparing
   * names is the only way to tell the asker from the others there, because a comment holds nothing
   * but a name and a text.
   */
  author: Name
  /** How many hours ago the question was asked. */
  hours: number
  /**
   * Has to make sense by itself, because a question may come without any content.
   */
  title: string
  /**
   * Left out, not set to an empty text, when the title already says everything, as in the question
   * about the rabbit that stamps its feet.
   */
  content?: string
  /** Names of pictures. */
  pictures?: string[]
  /** In grams of cans. */
  bounty?: number
  /**
   * A fixed number that is not derived from the age or the answers, so it has to be kept plausible
   * by hand. A question that is 0.4 hours (24 minutes) old and still under review has 0 views,
   * while one that is 560 hours old has 5604.
   */
  views: number
  /** "2" if the question is under review, "0" if it was rejected. Missing if it has passed the review. */
  state?: '0' | '2'
  /**
   * Missing, not an empty array, when nobody has answered. Both questions that have a state, the
   * one under review and the rejected one, have no answers.
   */
  answers?: Answered[]
}

/**
 * An answer has neither an id nor a time of its own. Moving one within its array therefore changes
 * the only order that the data gives.
 */
export interface Answered {
  /**
   * Within one question below, nobody answers twice and nobody answers their own question, so the
   * question and this name together point to exactly one answer. The type does not enforce this.
   */
  author: Name
  /** The text of the answer. Lines can start with "#" (a heading), "-" (a list entry), ">" (a quotation) or "!" (a picture). */
  body: string
  /**
   * Missing means not adopted. In the data below at most one answer per question is adopted, and
   * it is written first in its list. The type checks neither, so keep to both when adding answers.
   */
  isAdopted?: boolean
  /** The comments on the answer, the oldest first. */
  talk?: [Name, string][]
}

/**
 * The entries are not sorted by age: the first three are 5, 290 and 0.4 hours old. Long answers
 * are template literals that begin with a line break, so splitting one into lines gives an empty
 * first line. Their lines must stay at the left edge, since indentation would become part of the
 * text and a "-" or "!" would no longer start its line. Double asterisks enclose a phrase to be
 * stressed and can occur within a line, in short answers in single quotes too. A "!" is followed
 * directly by the name of a picture, as in "!still-weight".
 */
export const questions: Asked[] = [
  {
    author: 'linxia', hours: 5, bounty: 50, views: 326, pictures: ['buding-sofa-loaf', 'buding-meal-wide'],
    title: '橘猫七公斤二，算胖还是算骨架大？',
    content: '布丁三岁，绝育两年，每天两顿干粮加一个小罐头。从上面看腰不太明显，但是摸得到肋骨。家里人都说它只是毛多，到底要不要减肥？',
    answers: [
      {
        author: 'doctorxu',
        body: `
先别看秤，看身材。站在它背后往下看：能看出腰，就是骨架大；从肩膀到屁股一样宽，就该减了。
再摸肋骨，手感像摸自己的手背是正好，像摸手心就偏胖。
!still-weight
布丁这样的公猫，标准体重大约五公斤半到六公斤。可以这样减：
- 先把零食算进每天的总量
- 干粮每周减少百分之五，不要一下子减半
- **一个月减一百五十克左右就够了**，猫减得太快会伤肝`,
        talk: [['linxia', '刚摸了一下，有点像手心……'], ['doctorxu', '那就从今天的零食开始吧，慢慢来。'], ['doudou', '我也去摸了，全家都沉默了。']],
      },
      { author: 'chenma', body: '我家那只也是七公斤多，换成一半湿粮、一半干粮之后，三个月瘦了半公斤，一点没闹。湿粮水分多，占肚子。' },
      { author: 'nana', body: '骨架大的猫，头也大。请发一张正脸，我们投票。' },
    ],
  },
  {
    author: 'linxia', hours: 290, bounty: 20, views: 1480, pictures: ['buding_tangyuan-bed-peek'],
    title: '两只猫抢一个窝，要不要再买一个一样的？',
    content: '布丁和汤圆平时关系很好，只有下午三点晒太阳的时候会打起来，因为那个窝正好在光里。',
    answers: [
      {
        author: 'fangfang', isAdopted: true,
        body: `
买，但是**别放在别处**。它们抢的不是窝，是那一块太阳。
把两个窝都放进光里，中间隔一个手掌宽。第一周每天下午往两个窝里各放一颗零食，它们就知道两边都有好事。
如果光只够一个窝，就把窗帘多拉开一点，这个最便宜。`,
        talk: [['linxia', '窗帘拉开了，世界和平了，谢谢老师！'], ['fangfang', '哈哈，省下来的钱给它们买罐头。']],
      },
      { author: 'suyi', body: '我家买了三个一样的，它们现在抢纸箱。' },
      { author: 'xiaoman', body: '可以试试错开时间，先到先得。我家两只自己排了班，我都不知道怎么商量的。' },
    ],
  },
  {
    author: 'linxia', hours: 0.4, views: 0, state: '2',
    title: '汤圆今天只吃了半碗饭，需要马上去医院吗？',
    content: '精神还可以，会玩逗猫棒，便便正常，就是饭剩了一半。昨天刚换了新口味的罐头。',
  },
  {
    author: 'xuegao', hours: 9, bounty: 50, views: 1324, pictures: ['xuegao-backpack', 'xuegao-entrance', 'xuegao-sunbeam'],
    title: '刚到家的猫躲在沙发底下，要去抱它吗？',
    content: '昨天下午接回来的，八个月。到现在没出来过，水也没怎么喝，半夜听见它在客厅走了一圈。',
    answers: [
      {
        author: 'doctorxu',
        body: `
先别抱。它不是不喜欢你，是还没有弄清这里安不安全。
把水、猫砂盆和一个纸箱放在它看得见的地方，关上门，家里声音小一点，晚上留一盏小灯。
!still-arrival
**满二十四小时还没有吃东西，或者一直没有尿，再带去医院。**半夜出来走一圈是好事，说明它在认路。`,
        talk: [['xuegao', '今天早上碗空了！'], ['doctorxu', '很好，继续装作没看见它。'], ['tudou', '“装作没看见”好难，我已经偷看八次了。']],
      },
      { author: 'jiangnan', body: '我家这只躲了五天，第六天睡在我脸上。给它留一盏小灯就好。' },
      { author: 'achen', body: '你坐在地上看书，别看它。猫最受不了没有人理它。' },
      { author: 'yueliang', body: '把你穿过的旧衣服放在沙发边上，它先认得味道，再认得人。' },
    ],
  },
  {
    author: 'ningmeng', hours: 610, views: 2130,
    title: '刚到家的猫不吃东西怎么办？',
    answers: [
      { author: 'yueliang', body: '先给它在原来的家里吃惯的那种粮，放在它躲着的地方旁边，人走开。多数当天夜里就会吃。' },
      { author: 'doctorxu', body: '成年猫超过二十四小时、幼猫超过十二小时一口没吃，就不要再等了，带去医院看看。' },
    ],
  },
  {
    author: 'nana', hours: 560, views: 5604,
    title: '新来的猫躲在沙发后面两天了，正常吗？',
    answers: [
      { author: 'jiangnan', body: '正常。它不是在躲你，是在听这个家的声音。饭和水照常放，第三天坐在沙发上看会儿电视，它自己会出来。' },
      { author: 'fangfang', body: '可以在沙发边上铺一条路：纸箱、椅子、窗台，每隔一步都有地方可以躲，它就敢往外走了。' },
    ],
  },
  {
    author: 'doudou', hours: 520, views: 640,
    title: '小猫刚到家第一晚，要不要关灯？',
    answers: [{ author: 'mianhua', body: '留一盏小夜灯就好。猫不怕黑，怕的是突然安静下来，可以放一个走得响的小闹钟陪它。' }],
  },
  {
    author: 'doudou', hours: 45, views: 1264, pictures: ['lizi-sofa'],
    title: '小猫总是抓沙发，抓板放在旁边也不用，怎么办？',
    content: '三个月大，刚到家三周。抓板是平放的，剪过一次指甲。',
    answers: [
      {
        author: 'fangfang', isAdopted: true,
        body: `
它不是在搞破坏，是在磨爪子、伸懒腰，也在告诉别人“这里是我家”。所以别换掉这个习惯，只换掉地方：
- 抓板**立起来**，要稳，比它站直了还高，就放在它常抓的那一角
- 它去抓抓板，马上夸它，给一小口零食
- 沙发角先盖一条滑的毯子，两三周以后再拿走
不打不喊。它只会学会趁你不在的时候抓。`,
        talk: [['doudou', '立起来第二天就去抓了！'], ['fangfang', '零食再给一周，就稳了。']],
      },
      { author: 'doctorxu', body: '指甲两周剪一次，只剪透明的尖，粉色的地方有血管。不要做去爪手术。' },
      { author: 'nana', body: '瓦楞纸的、麻绳的各买一个便宜的，看它喜欢哪种。我家那只只认麻绳。' },
    ],
  },
  {
    author: 'tudou', hours: 3, views: 86,
    title: '小狗打完第一针疫苗，可以洗澡吗？',
    answers: [
      { author: 'doctorxu', body: '打完针一周之内都不要洗。脏了用温毛巾擦，擦完马上吹干。等三针全部打完再过一周，就可以放心洗了。' },
      { author: 'laozhou', body: '忍一忍，一周很快的。我当年第三天就洗了，结果感冒花了八百块。' },
    ],
  },
  {
    author: 'shiyu', hours: 1.5, views: 23, pictures: ['duanduan-avatar'],
    title: '柯基三个月了，耳朵一只立着一只趴着，是再等等，还是该去医院看看？',
    content: '左边上周就立起来了，右边还是软的。平时正常吃幼犬粮，没有额外补钙。',
  },
  {
    author: 'haozi', hours: 26, views: 41,
    title: '仓鼠半夜跑轮子，怎么让它轻一点？',
    answers: [
      { author: 'bobo', body: '换静音轮，底座下面垫一块瑜伽垫，立刻安静一半。' },
      { author: 'liulian', body: '轴上点一滴食用油，千万别用缝纫机油。' },
      { author: 'huihui', body: '把笼子搬到客厅。相信我，你们两个都会睡得更好。' },
    ],
  },
  {
    author: 'ningmeng', hours: 31, bounty: 100, views: 3416,
    title: '第一次带猫坐高铁，四个小时，包里放什么能让它安心一点？',
    content: '它平时只去过两次医院，每次都一路叫。托运已经办好了，想知道出发前一天和当天要准备什么。',
    answers: [
      {
        author: 'dalong',
        body: `
提前一周把航空箱打开放在客厅，让它自己进去睡。等它觉得那是自己的床，就成功一半了。
!still-travel
当天的清单：
- 一块它睡过的毯子
- 吸水垫两张，多带一张替换
- 出发前**四小时停粮，两小时停水**
- 一条薄布，盖住箱子，暗下来它就安静了`,
        talk: [['ningmeng', '毯子这条太有用了，它现在就睡在箱子里。'], ['dalong', '稳了，祝一路顺风！']],
      },
      { author: 'abu', body: '路上不要一直叫它的名字。你越着急，它越觉得有事。' },
      { author: 'mianhua', body: '带一支费洛蒙喷雾，上车前十五分钟喷在毯子上，我家试过三次都有用。' },
    ],
  },
  {
    author: 'kele', hours: 52, views: 640, pictures: ['kele-studio'],
    title: '兔子跺脚是在生气吗？怎么哄？',
    answers: [
      {
        author: 'kiki', isAdopted: true,
        body: `
有三种可能：
- **听到了奇怪的声音**：它在提醒全家小心
- 你动了它的东西：是在生气
- 只跺一下就走开：只是路过，顺便批评你
先看看周围有没有动静，再把它的草架放回原来的位置，最后道歉，用一片香菜。`,
        talk: [['kele', '放回去了，香菜收了，人还没有原谅。'], ['kiki', '明天再来一片。']],
      },
      { author: 'tudou', body: '听起来跟我女朋友一样，先道歉总没错。' },
    ],
  },
  {
    author: 'doudou', hours: 20, bounty: 10, views: 158,
    title: '猫突然不用猫砂盆了，尿在浴室门口怎么办？',
    content: '上周换了一种豆腐砂，从那天开始的。猫砂盆每天铲两次，位置没有变过。',
  },
  {
    author: 'nanfeng', hours: 75, views: 930,
    title: '上班族一个人住，适合养猫还是养狗？',
    content: '早上八点出门，晚上七点到家，周末基本都在。租的房子，房东同意养宠物。',
    answers: [
      { author: 'suyi', body: '猫。它白天要睡十几个小时，你不在的时候它只是在上班。不过最好周末多陪它玩，每天也要留十五分钟给逗猫棒。' },
      { author: 'laozhou', body: '狗一天至少遛两次，下雨也一样。如果你想到这句话还是笑着的，就养狗。' },
      { author: 'manman', body: '还可以养龟。它不介意你几点回来，它甚至不知道你出去了。' },
      { author: 'shelter', body: '欢迎周末先来救助站做半天志愿者，跟它们待一会儿，你就知道自己适合谁了。' },
    ],
  },
  {
    author: 'achen', hours: 100, bounty: 30, views: 512, pictures: ['jimao-park-stand-wide'],
    title: '金毛在外面见到谁都扑，怎么教它坐下打招呼？',
    answers: [
      {
        author: 'fangfang', isAdopted: true,
        body: `
它扑过去，是因为每次扑完都有人摸它。把顺序换过来：**先坐下，才有人摸**。
- 在家里练：你走近，它坐下，马上给零食；它跳起来，你就转身，不说话
- 请朋友来练：同样的规则，一天五次，每次一分钟
- 到外面练：先隔五米，坐得住再走近一米
两周就会有明显变化。全家人的规则要一样，奶奶也算。`,
        talk: [['achen', '奶奶那条最难……'], ['wangyi', '奶奶在这儿，奶奶忍不住。']],
      },
      { author: 'qiqi', body: '我家柴犬的问题是见到谁都不理，能不能中和一下？' },
    ],
  },
  {
    author: 'douya', hours: 120, views: 274,
    title: '鹦鹉学会了闹钟的声音，每天六点叫我起床，能教它忘掉吗？',
    answers: [
      { author: 'yangyang', body: '忘不掉的，只能教它一个更好听的。从今天起每天早上给它吹同一段口哨，它学会了就会换。' },
      { author: 'abu', body: '晚上给笼子盖上遮光布，天亮得晚一点，闹钟就响得晚一点。' },
    ],
  },
  {
    author: 'yugang', hours: 150, views: 388,
    title: '新鱼缸的水一直发白，是要换水还是再等等？',
    answers: [
      { author: 'manman', body: '再等等。开缸头两周发白是细菌还没有长好，越换越白。少喂，开着过滤，一般十天左右自己就清了。' },
    ],
  },
  {
    author: 'banban', hours: 170, views: 47,
    title: '领养的小狗怕男生，有没有人成功改过来？',
    content: '女生来家里它会摇尾巴，男生一进门就躲到床底下。不叫也不咬，就是发抖。',
  },
  {
    author: 'niuniu', hours: 200, views: 1190, pictures: ['niuniu-sofa-curled'],
    title: '法斗打呼噜比我爸还响，正常吗？',
    answers: [
      { author: 'doctorxu', body: '短鼻子的狗打呼噜很常见。可是如果**醒着的时候也喘得很响、走几步就要停、舌头发紫**，就要去医院看软腭了。体重和呼噜关系很大，先把体重控制好。' },
      { author: 'changchang', body: '录下来当白噪音，我已经离不开了。' },
    ],
  },
  {
    author: 'moli', hours: 230, views: 205,
    title: '猫喜欢咬书角，喷什么味道它不喜欢又不伤书？',
    answers: [
      { author: 'jiangnan', body: '别喷书，给它一本自己的。旧杂志卷起来，撒一点猫薄荷，它就有文化了。' },
      { author: 'boluo', body: '在书架边上放一小碟橘子皮，猫不爱那个味道，书没事。' },
    ],
  },
  {
    author: 'yueliang', hours: 260, bounty: 200, views: 2260, pictures: ['xiaohu-snow', 'still-newborn'],
    title: '小区的流浪猫快生了，怎么搭一个过冬的窝？',
    content: '零下十度左右，它愿意让人靠近，但是不进屋。手上有两个泡沫箱和一些旧毛巾。',
    answers: [
      {
        author: 'shelter',
        body: `
泡沫箱很好，但是**不要放毛巾**，毛巾会吸潮结冰。用干稻草，或者撕碎的报纸。
- 门开在侧面，拳头大小，离地十厘米，背着风
- 箱子下面垫两块砖，不直接碰地
- 两个箱子套在一起，中间塞报纸，更暖
生完两周之内不要搬动小猫，每天给妈妈加一顿湿粮就好。过了断奶期，可以联系我们做绝育。`,
        talk: [['yueliang', '已经搭好了，它进去看了一眼，出来吃饭，又进去了。'], ['shelter', '它同意了。辛苦你。']],
      },
      { author: 'wangyi', body: '稻草我后院有，给你寄一袋。' },
    ],
  },
  {
    author: 'changchang', hours: 400, views: 830,
    title: '腊肠犬可以爬楼梯吗？',
    answers: [
      { author: 'doctorxu', isAdopted: true, body: '尽量不要。它的背长，上下楼梯和跳沙发都容易伤到椎间盘。沙发边放一个小斜坡，楼梯请抱着它走：一只手托胸，一只手托屁股，背要平。' },
      { author: 'shiyu', body: '腿短联盟表示理解，我们家也是抱上楼的，手臂练出来了。' },
    ],
  },
  {
    author: 'tudou', hours: 480, views: 61, state: '0',
    title: '加我好友，低价转让各种幼猫幼犬，有人要吗？',
  },
]
