import type { Name } from './names.ts'
import type { Topic } from './topics.ts'

interface Row {
  host: Name
  cover: string
  title: string
  content: string
  topics: Topic[]
  place: string
}

export const activities: Row[] = [
  { host: 'laozhou', cover: 'jimao_duanduan-park-wide', title: '周六早上一起遛狗', content: '七点半在公园南门集合，绕湖两圈，之后去吃早饭。请牵好绳子，带好袋子。胆小的狗狗可以走在队伍后面，有专人陪着。', topics: ['汪星人日记'], place: '成都·东湖公园' },
  { host: 'shelter', cover: 'laifu_xiaohei-garden-wide', title: '领养日：来见见它们', content: '十六只猫，九只狗，都已经免疫和绝育。当天可以先见面，不用马上决定。需要志愿者八名，负责牵狗和讲故事。', topics: ['领养代替购买'], place: '上海·闵行' },
  { host: 'fangfang', cover: 'bige_bianbian-park-wide', title: '公开课：让牵引绳松下来', content: '一个半小时，十只狗，每只都有练习的时间。请带上它最喜欢的零食，课前少喂一半早饭。', topics: ['训犬笔记'], place: '天津·水上公园' },
  { host: 'dalong', cover: 'erha_jimao-camp-wide', title: '滇池边过一夜', content: '八个营位，每个营位最多两只狗。晚饭一起做，篝火到十点。体外驱虫请提前一周做好。', topics: ['露营', '带宠出行'], place: '昆明·滇池' },
  { host: 'abu', cover: 'naigai_huahua-studio-wide', title: '免费给毛孩子拍证件照', content: '每只十五分钟，现场选三张带走。猫请用包带来，有单独的安静房间。', topics: ['上镜瞬间'], place: '大理·古城' },
  { host: 'helper', cover: 'chaiqi_mantou-birthday-wide', title: '本月寿星线上派对', content: '在评论里留下毛孩子的名字和生日，小助手会画一张大合影，月底发给大家。', topics: ['毛孩子生日'], place: '线上' },
]
