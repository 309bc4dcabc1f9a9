import type { Name } from './names.ts'
import type { groups, Topic } from './topics.ts'

interface Row {
  group: keyof typeof groups
  owner: Name
  cover: string
  brief: string
  /** The circle's own word for its members. */
  nickName: string
  sections: string[]
  /** The topics of the circle. They help to decide which posts and articles belong to it (see `homeOf`). */
  topics: Topic[]
  /** If true, new members need an approval, and only members can post. */
  asksFirst?: boolean
}

export const circles: Record<string, Row> = {
  橘猫后援会: { group: '猫猫', owner: 'linxia', cover: 'buding-studio-square', brief: '十橘九胖，我们是第十只的家属', nickName: '橘长', sections: ['日常', '减肥', '求助'], topics: ['橘猫重量级'] },
  黑猫警局: { group: '猫猫', owner: 'xiaoman', cover: 'meiqiu-studio-square', brief: '夜里最亮的两只眼睛', nickName: '警员', sections: ['巡逻', '证件照'], topics: ['黑猫白猫'] },
  遛狗打卡: { group: '狗狗', owner: 'laozhou', cover: 'jimao-park-square', brief: '今天你遛狗了吗，还是狗遛你了', nickName: '遛友', sections: ['晨练', '夜跑', '约遛'], topics: ['汪星人日记'] },
  短腿联盟总部: { group: '狗狗', owner: 'shiyu', cover: 'duanduan-studio-square', brief: '离地五厘米，快乐三米高', nickName: '盟友', sections: ['柯基', '腊肠'], topics: ['短腿联盟'] },
  训犬小课堂: { group: '狗狗', owner: 'fangfang', cover: 'bige-studio-square', brief: '不打不骂，每天三分钟', nickName: '同学', sections: ['作业', '提问', '笔记'], topics: ['训犬笔记'], asksFirst: true },
  兔兔茶话会: { group: '小宠', owner: 'kiki', cover: 'tutu-studio-square', brief: '安静的朋友，热闹的主人', nickName: '兔友', sections: ['日常', '草料'], topics: ['兔兔生活'] },
  小小宠物家: { group: '小宠', owner: 'haozi', cover: 'zhima-studio-square', brief: '手掌大的，也是一辈子', nickName: '家长', sections: ['鼠鼠', '鸟鸟', '水族'], topics: ['仓鼠囤粮记', '鸟鸟会说话', '水里和壳里'] },
  陈妈的饭桌: { group: '吃喝', owner: 'chenma', cover: 'juanjuan-meal-square', brief: '会做饭的人都在这里，不会的也可以来吃', nickName: '食客', sections: ['菜谱', '晒碗'], topics: ['自制鲜食', '空碗挑战'] },
  有问题问医生: { group: '健康', owner: 'doctorxu', cover: 'jingzhang-clinic-square', brief: '紧急情况请直接去医院，别在这里等', nickName: '家属', sections: ['疫苗', '看病', '用药'], topics: ['看病经验', '疫苗驱虫'] },
  带它去远方: { group: '出门', owner: 'dalong', cover: 'erha-mountain-square', brief: '营地、海边和能带狗的小店', nickName: '旅伴', sections: ['露营', '攻略'], topics: ['带宠出行', '露营', '海边'] },
  等一个家: { group: '一起玩', owner: 'shelter', cover: 'sanmao-basket-square', brief: '领养、寻宠、回访，请认真填写', nickName: '家人', sections: ['等家', '回访', '寻宠'], topics: ['领养代替购买'], asksFirst: true },
  蹲下来拍照: { group: '一起玩', owner: 'abu', cover: 'lantian-studio-square', brief: '和它一样高的世界', nickName: '摄影师', sections: ['作品', '教程'], topics: ['上镜瞬间'] },
  喵星日常: { group: '猫猫', owner: 'nana', cover: 'huahua-avatar', brief: '没有大事发生，只有猫', nickName: '猫奴', sections: ['日常', '迷惑'], topics: ['猫咪日常', '猫咪迷惑行为', '小猫成长记'] },
  睡姿研究所: { group: '一起玩', owner: 'suyi', cover: 'naigai-avatar', brief: '样本充足，研究员经常睡着', nickName: '研究员', sections: ['肚皮朝天', '团成一团'], topics: ['睡姿大赏'] },
  微笑天使俱乐部: { group: '狗狗', owner: 'xueqiu', cover: 'xueqiu-avatar', brief: '笑一个，今天就过去了', nickName: '天使', sections: [], topics: ['微笑天使'] },
  洗澡作战指挥部: { group: '健康', owner: 'kiki', cover: 'mantou-avatar', brief: '一场没有赢家的战争', nickName: '战友', sections: ['战报'], topics: ['洗澡大作战'] },
  今天谁过生日: { group: '一起玩', owner: 'helper', cover: 'doudou-avatar', brief: '又大一岁，又可爱一点', nickName: '寿星', sections: ['蛋糕'], topics: ['毛孩子生日'] },
  拆家现场勘查队: { group: '狗狗', owner: 'achen', cover: 'bianbian-avatar', brief: '先拍照，再生气', nickName: '队员', sections: [], topics: ['拆家现场'] },
}

/** Patterns for the texts and topics of posts and articles, by section. If none matches, the circle's first section is used, if it has any. */
export const sectionWords: Record<string, string> = {
  减肥: '减肥|公斤|空碗', 求助: '请问|怎么办', 证件照: '拍|五官', 夜跑: '晚|灯|傍晚', 约遛: '一起|家的', 腊肠: '腊肠|寿司|前面先到家|影子|箱子短',
  提问: '来福|怎么', 笔记: '最好用|护食|焦虑|气味', 草料: '草', 鸟鸟: '鸟鸟会说话', 水族: '水里和壳里', 晒碗: '空碗挑战',
  看病: '看病经验', 用药: '药', 攻略: '带宠出行', 回访: '回访|回家啦|她|到家了', 寻宠: '捡到|降温', 教程: '蹲下来|诀窍|快门|光最软', 迷惑: '猫咪迷惑行为',
  团成一团: '毯|被|篮|团|箱',
}

interface Life {
  /** A wide picture for the background of the circle's page. */
  bgImage?: string
  admins?: Name[]
  /** Users who are members in addition to the members that are chosen at random. */
  joined?: Name[]
  /** Users who have sent a request to join. If there are any, all new members of the circle need an approval. */
  asking?: Name[]
  refused?: Name[]
  /** The number of additional members who write nothing. `crowd.ts` creates them. */
  crowd?: number
  /** The first words of the pinned posts. */
  pinned?: string[]
}

/** The background pictures, members, requests to join and pinned posts of the circles. */
export const circleLife: Record<string, Life> = {
  橘猫后援会: { bgImage: 'buding_tangyuan-tower-wide', admins: ['boluo', 'ningmeng'], asking: ['yueliang', 'tudou', 'xuegao', 'nanfeng'], refused: ['changchang'], crowd: 214, pinned: ['【减肥第一天】'] },
  黑猫警局: { bgImage: 'meiqiu-bed-wide' },
  遛狗打卡: { bgImage: 'jimao_duanduan-park-wide', admins: ['shiyu'], joined: ['linxia'], crowd: 168, pinned: ['早上六点半的公园'] },
  短腿联盟总部: { bgImage: 'duanduan-sofa-wide', admins: ['changchang'] },
  训犬小课堂: { bgImage: 'bige_bianbian-park-wide', asking: ['linxia', 'tudou'], crowd: 35, pinned: ['【先学会等】'] },
  兔兔茶话会: { bgImage: 'tutu-sunbeam-wide', admins: ['kele'] },
  小小宠物家: { bgImage: 'huasheng-nest-wide', admins: ['douya', 'yugang'] },
  陈妈的饭桌: { bgImage: 'still-fresh-wide', crowd: 61, pinned: ['【一周鲜食】'] },
  有问题问医生: { bgImage: 'boluo-clinic-sit-wide', joined: ['linxia'], crowd: 122, pinned: ['【给新手的三句话】'] },
  带它去远方: { bgImage: 'erha_jimao-camp-wide', pinned: ['带狗出行清单'] },
  等一个家: { bgImage: 'laifu_xiaohei-garden-wide', admins: ['yueliang'], asking: ['nanfeng'], crowd: 47, pinned: ['【接它回家之前】', '【等家】三毛'] },
  蹲下来拍照: { bgImage: 'naigai_huahua-studio-wide', admins: ['linxia'], asking: ['dalong', 'qiqi'] },
  喵星日常: { bgImage: 'huahua-play-wide', joined: ['linxia'], crowd: 96 },
}
