import type { ClipName } from './album.ts'
import type { Row } from './posts.ts'

/** Posts with a video. The picture in the data of such a post isn't shown, but its name determines which pet the post is about. */
export const videos: [clip: ClipName, row: Row][] = [
  ['wand', ['linxia', 'buding-avatar', '医生让多运动。布丁说，跳一下也算。', '橘猫重量级 猫咪日常']],
  ['run', ['shiyu', 'duanduan-avatar', '九步顶别人一步，但是从来不输给那颗球。<e>憨笑</e>', '短腿联盟 汪星人日记', '长沙·烈士公园']],
  ['rain', ['xiaoman', 'meiqiu-avatar', '外面下雨，里面有猫。尾巴是今晚的节拍器，声音可以开着听。', '黑猫白猫 猫咪日常', '杭州·滨江']],
  ['snow', ['qiqi', 'chaiqi-avatar', '七七等了一个冬天，就为了这一片雪花。', '汪星人日记', '大连·老虎滩']],
  ['pond', ['wangyi', 'gaga-avatar', '嘎嘎当妈妈了！出门先点名：一、二、三，都跟上。<e>鼓掌</e>', '水里和壳里']],
  ['wheel', ['haozi', 'huasheng-avatar', '凌晨两点，花生开始了今天的马拉松。我为什么醒着？因为它的轮子没上油。', '仓鼠囤粮记']],
  ['munch', ['kiki', 'tutu-avatar', '一片菜叶从有到无的全过程。戴上耳机，嚼得特别香。', '兔兔生活']],
  ['dance', ['douya', 'douya-avatar', '<u>玄凤小太阳</u> 来家里做客，音乐一响，谁也没把谁当外人。', '鸟鸟会说话 多宠家庭']],
  ['float', ['laozhou', 'jimao-avatar', '金毛的夏天：不划水，不靠岸，谁叫都不应。', '汪星人日记']],
  ['tank', ['yugang', 'jinyu-avatar', '下班回来先在缸前坐五分钟，什么烦心事都游走了。', '水里和壳里']],
]

/** A post with a video. This post is still under review. */
export const waitingVideo: (typeof videos)[number] = ['snow', ['qiqi', 'chaiqi-snow 1', '同一片雪花，又等到了一次。', '汪星人日记']]
