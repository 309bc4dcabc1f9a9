/*
 * Lists hand-written kitten posts as plain data, the oldest first, from 526 down to 28 hours ago.
 */
import type { Name } from './names.ts'
import type { Row } from './posts.ts'

/**
 * The row holds the author, the picture, the text and the topics separated by spaces, in this
 * order. A place can follow as a fifth entry, as in the post about sharing the sun.
 */
interface Story {
  row: Row
  /** How many hours ago the post was written. */
  hours: number
  /**
   * Only a count; it does not say who liked the post.
   */
  likes: number
  /**
   * Pairs of speaker and text in the order of the conversation, without times. Missing if nobody
   * has commented.
   */
  talk?: [Name, string][]
}

/** Posts about kittens, with their own times, likes and comments. */
export const stories: Story[] = [
  {
    row: ['doudou', 'lizi-carton', '【小猫到家第一天】叫栗子，两个月大。在纸箱里待了四个小时，出来看了豆豆一眼，又回去了。', '小猫成长记 多宠家庭'],
    hours: 526, likes: 24,
    talk: [['mianhua', '留一盏小灯，坐在旁边做自己的事就好。'], ['doudou', '它半夜自己爬上来了！']],
  },
  {
    row: ['nana', 'nuomi-meal', '四个月的小猫，一天四顿。我一天两顿。', '小猫成长记 空碗挑战'],
    hours: 330, likes: 17,
    talk: [['doctorxu', '这个月龄就该这样，半岁以后再慢慢减到两顿。']],
  },
  {
    row: ['yueliang', 'huajuan-clinic', '小猫第一针疫苗，花卷一声没叫，我替她叫了。', '小猫成长记 疫苗驱虫'],
    hours: 262, likes: 21,
    talk: [['doudou', '栗子下周也去，请问要准备什么？'], ['yueliang', '航空箱里垫一条它睡过的毯子，别的都不用。']],
  },
  {
    row: ['nana', 'nuomi_huahua-sunbeam', '小猫糯米来了三周，花花终于肯分她半个太阳。', '小猫成长记 多宠家庭', '重庆·渝中'],
    hours: 131, likes: 28,
  },
  {
    row: ['yueliang', 'huajuan-basket', '楼下捡到的小猫花卷，从四百克长到一千二百克，用了五个星期。她在等一个长期的家，兰州本地的朋友可以先来看看。', '小猫成长记 领养代替购买'],
    hours: 76, likes: 30,
    talk: [['ningmeng', '要是在上海就好了……'], ['shelter', '我们也帮你转出去。']],
  },
  {
    row: ['doudou', 'lizi-sofa', '小猫又在抓沙发。抓板就放在旁边，全新的，一道印子都没有。有人治好过吗？', '小猫成长记 猫咪迷惑行为'],
    hours: 47, likes: 26,
    talk: [
      ['fangfang', '抓板要立起来，站得稳，比它伸直了还高。就放在它抓的那一角，抓一次夸一次。'],
      ['nana', '糯米也抓过！沙发角盖一条滑滑的毯子，她就改去抓柱子了。'],
      ['doudou', '今晚就搬过去。'],
    ],
  },
  {
    row: ['nana', 'nuomi-play', '小猫一天睡二十个小时，剩下四个小时，整栋楼都知道她醒着。', '小猫成长记'],
    hours: 28, likes: 19,
  },
]
