import type { ClipName } from './album.ts'
import type { Name } from './names.ts'
import type { Place } from './places.ts'

/** A message that isn't a text. */
export type Piece =
  | { picture: string }
  | { voice: ClipName }
  | { clip: ClipName }
  | { face: string }
  | { call: 'voice' | 'video'; seconds?: number; says?: string }
  | { place: Place; name: string; address: string }
  | { card: Name }
  | { groupCard: string }
  | { post: Name }
  | { notice: string }
  | { recalled: true }
  /** A system message about members of the group. A short name in braces, such as `{linxia}`, is replaced by the user's name. */
  | { inform: string }

export type Line = [who: Name, what: string | Piece]

interface Talk {
  /** The two users, or the name of the group. */
  between: [Name, Name] | string
  /** How many hours ago the last message was sent. */
  ago: number
  /** The number of messages at the end that are still unread. */
  unread?: number
  pinnedBy?: Name
  mutedBy?: Name
  lines: Line[]
}

export const talks: Talk[] = [
  {
    between: ['linxia', 'achen'],
    ago: 0.2,
    unread: 2,
    lines: [
      ['achen', '周末去公园吗？闪电这周没怎么跑，快把沙发拆了'],
      ['linxia', '去！我把布丁也带上，让它看看什么叫运动[偷笑]'],
      ['achen', { picture: 'bianbian-entrance' }],
      ['achen', '它听见“公园”两个字就这样了'],
      ['linxia', { voice: 'run' }],
      ['achen', { place: '深圳湾公园', name: '深圳湾公园北门', address: '深圳市南山区滨海大道' }],
      ['achen', '周六九点，北门见'],
      ['linxia', '好，我带水和垫子'],
      ['linxia', { face: 'buding-sofa-loaf' }],
      ['achen', { call: 'voice', seconds: 96 }],
      ['achen', { clip: 'run' }],
      ['achen', '上次的飞盘，二十七个接住二十六个[得意]'],
    ],
  },
  {
    between: ['linxia', 'doctorxu'],
    ago: 5,
    lines: [
      ['linxia', '许医生，布丁这两天喝水特别多，要紧吗？'],
      ['doctorxu', '先别急。一天大概喝多少？换粮了没有？'],
      ['linxia', '换了减肥粮，大概两百毫升'],
      ['linxia', { picture: 'buding-meal-wide' }],
      ['doctorxu', '干粮换多了是会多喝水。连着三天超过三百五十毫升，就带来查个血糖。'],
      ['linxia', '好的，记下了，谢谢许医生[抱拳]'],
      ['doctorxu', { post: 'doctorxu' }],
      ['doctorxu', '这篇可以先看看'],
    ],
  },
  {
    between: ['linxia', 'xiaoman'],
    ago: 9,
    unread: 1,
    lines: [
      ['xiaoman', { recalled: true }],
      ['xiaoman', '发错了，那是给我妈的[流汗]'],
      ['linxia', '哈哈哈哈我什么都没看见'],
      ['xiaoman', { card: 'chenma' }],
      ['xiaoman', '上次说的做猫饭的阿姨，就是她'],
      ['linxia', '关注了！鸡胸肉南瓜那个我要试试'],
      ['xiaoman', { groupCard: '今天做什么饭' }],
    ],
  },
  {
    between: ['linxia', 'laozhou'],
    ago: 27,
    lines: [
      ['laozhou', '小林，你家猫真的会跟着出门？'],
      ['linxia', '会，但只走到电梯口，然后就要抱'],
      ['laozhou', '那跟我家狗一样，上山它走，下山我背'],
      ['laozhou', { call: 'video', says: '[接听超时]' }],
      ['linxia', '刚才在洗猫，没听见[流汗]'],
      ['laozhou', '没事，想让你看看今天的云'],
    ],
  },
  {
    between: ['achen', 'dalong'],
    ago: 3,
    unread: 1,
    lines: [
      ['dalong', '下个月露营，位置给你留了'],
      ['achen', '闪电可以睡帐篷吗'],
      ['dalong', '二哈都睡了三年了[偷笑]'],
      ['dalong', { picture: 'erha-camp-wide' }],
      ['achen', '它看起来比我会享受'],
      ['dalong', { clip: 'float' }],
    ],
  },
  {
    between: ['achen', 'fangfang'],
    ago: 30,
    lines: [
      ['achen', '方方老师，闪电老是追电动车怎么办'],
      ['fangfang', '先在离马路远一点的地方练“看我”，它回头就给零食，一次三分钟，不贪多。'],
      ['achen', '明白，今天就开始'],
      ['fangfang', { voice: 'dance' }],
    ],
  },
  {
    between: '橘猫减肥互助群',
    ago: 0.6,
    unread: 3,
    pinnedBy: 'linxia',
    lines: [
      ['linxia', { inform: '{linxia}邀请{nana}、{niuniu}加入了群聊' }],
      ['linxia', { notice: '本周任务：每天少喂五克，周日晚上八点一起称重。谁家的胖了，谁发红薯干。' }],
      ['nana', '收到！三花算橘猫吗，她有三分之一是橘的'],
      ['linxia', '算，按比例减[偷笑]'],
      ['niuniu', '牛牛今天绝食抗议了十分钟'],
      ['niuniu', { picture: 'niuniu-blanket-asleep' }],
      ['linxia', '布丁6.8，掉了二两！'],
      ['linxia', { picture: 'buding-studio-square' }],
      ['nana', { face: 'buding-carton' }],
      ['niuniu', '@林夏 求食谱'],
    ],
  },
  {
    between: '早上七点公园见',
    ago: 2,
    unread: 2,
    mutedBy: 'linxia',
    lines: [
      ['laozhou', '明天六点五十集合，天气预报说晴'],
      ['achen', '我和闪电到'],
      ['linxia', '猫可以报名吗'],
      ['laozhou', '可以，走不动自己抱'],
      ['laozhou', { place: '成都·东湖公园', name: '东湖公园南门', address: '成都市锦江区' }],
      ['achen', { clip: 'snow' }],
      ['laozhou', '@所有人 别忘了带水和拾便袋'],
    ],
  },
  {
    between: '新手铲屎官报到处',
    ago: 31,
    lines: [
      ['helper', '欢迎新来的朋友，先看一眼群公告，再放心提问[爱心]'],
      ['tudou', '新手报到！第一天，猫躲在沙发底下不出来，正常吗'],
      ['doctorxu', '正常。水、粮、猫砂放在它附近，别去掏它，一般两三天就出来了。'],
      ['linxia', '布丁当年躲了四天，现在赶都赶不走[偷笑]'],
      ['tudou', { picture: 'zhima-studio-square' }],
      ['tudou', '发错了，这是同事家的仓鼠……'],
    ],
  },
]

/** Questions to the customer service and the answers. */
export const questions: [who: Name, asked: string, answer: string][] = [
  ['linxia', '你好，我想换绑手机号，在哪里改？', '您好，请打开“我的—设置—个人资料”，点一下手机号就可以更换了。'],
  ['achen', '视频上传到一半断了，草稿还在吗？', '您好，草稿都在这台手机上，打开发布页就能继续。'],
]

/** Short conversations. Each of them can be used for any two users who follow each other. */
export const chats: string[][] = [
  ['在吗在吗', '在，正在铲屎', '打扰了[偷笑]'],
  ['你家那个饮水机好用吗？', '好用，就是要一周洗一次', '好，下单了'],
  ['今天下雨，你们还遛吗', '遛，它不介意，我介意', '哈哈哈哈同感'],
  ['它学会开门了', '恭喜，你家从此没有门了'],
  ['求推荐宠物医院', '附近那家24小时的不错，医生很耐心', '太好了，谢谢[抱拳]'],
  ['照片拍得真好！', '它配合了三秒，够了', '三秒也是大片[强]'],
  ['周末有空一起吗？', '有空，老地方见', '好！'],
  ['它今天吃了半根香菜', '然后呢', '然后看了我一下午'],
]
