import type { Name } from './names.ts'
import type { groups, Topic } from './topics.ts'

interface Row {
  group: keyof typeof groups
  owner: Name
  cover: string
  brief: string
  /** What its members are called. */
  nickName: string
  sections: string[]
  /** Posts with these topics count as the circle's. */
  topics: Topic[]
  asksFirst?: boolean
}

export const circles: Record<string, Row> = {
  橘猫后援会: { group: '猫猫', owner: 'linxia', cover: 'buding-studio-square', brief: '十橘九胖，我们是第十只的家属', nickName: '橘长', sections: ['日常', '减肥', '求助'], topics: ['橘猫重量级', '睡姿大赏'] },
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
}
