import type { Category } from '../../src/api/diary.ts'

/** A kind of diary record that owners write regularly. */
export interface Habit {
  type: Category
  tag: string
  /** The titles of the records, used in turn. If missing, the tag is the title. `subTitle` is shown beside the title. */
  titles?: readonly (readonly [title: string, subTitle?: string])[]
  /** The average number of days between two records. */
  every: number
  /** The types of pets for which owners write such records: 1 cat, 2 dog, 3 other. */
  pets: readonly (1 | 2 | 3)[]
  lines: readonly string[]
}

const [catsAndDogs, all] = [[1, 2], [1, 2, 3]] as const

export const habits: readonly Habit[] = [
  { type: '清洁', tag: '洗澡', every: 70, pets: catsAndDogs, lines: ['全程骂骂咧咧，吹干以后又来蹭我。', '水温三十八度，洗了十二分钟，毛巾用了三条。', '这次没有出卖彼此，和平洗完。', '洗完白了一个色号，今晚允许上床。'] },
  { type: '清洁', tag: '剪指甲', every: 24, pets: catsAndDogs, lines: ['前爪剪完，后爪改天。', '趁它睡着剪了八个，醒了，剩下的欠着。', '零食换指甲，一个指甲一口，很公平。', '剪到第五个开始叹气。'] },
  { type: '清洁', tag: '洗耳朵', every: 35, pets: catsAndDogs, lines: ['很干净，没有黑黑的东西。', '甩头甩了我一脸洗耳液。', '左耳有一点耳垢，过两天再看看。'] },
  { type: '清洁', tag: '刷牙', every: 12, pets: catsAndDogs, lines: ['鸡肉味牙膏，刷着刷着开始吃牙刷。', '坚持了一分钟，进步很大。', '牙龈颜色正常。', ''] },
  { type: '清洁', tag: '毛发护理', every: 16, pets: catsAndDogs, titles: [['梳毛'], ['梳毛'], ['剃毛']], lines: ['梳下来的毛可以再拼一只。', '换毛季，垃圾桶满了。', '腋下有个小结，慢慢剪开了。'] },
  { type: '清洁', tag: '清洁用具', every: 14, pets: all, titles: [['洗食盆'], ['洗水盆'], ['饮水机换滤芯'], ['清理窝垫']], lines: ['', '太阳很好，顺便晒了一下午。', '拆开一看，早该洗了。'] },
  { type: '清洁', tag: '消毒', every: 60, pets: all, lines: ['角落和窝都擦了一遍，通风两小时。', '用的宠物专用，稀释过。'] },
  { type: '养育', tag: '吃喝', every: 9, pets: all, lines: ['换了慢食碗，第一次吃了十分钟。', '新口味很给面子，碗底舔得反光。', '今天水喝得比平时多，天热。', '早饭剩了一半，晚饭补回来了。', '加了一小块南瓜。'] },
  { type: '养育', tag: '尿便', every: 40, pets: catsAndDogs, lines: ['一切正常，形状标准。', '有点软，停了新零食再观察。'] },
  { type: '养育', tag: '开罐头', every: 18, pets: [1], lines: ['拉环一响，人还没转身它已经到了。', '今天是发工资的日子，见者有份。', '先舔汁，再吃肉，最后看我手里还有没有。'] },
  { type: '养育', tag: '驱虫', every: 90, pets: catsAndDogs, titles: [['体外驱虫', '后颈滴剂'], ['体内驱虫', '口服药片'], ['体内外驱虫', '二合一滴剂']], lines: ['滴在后颈，舔不到。下次三个月后。', '药藏在肉里，骗过去了。'] },
  { type: '养育', tag: '疫苗', every: 365, pets: [1], titles: [['猫三联疫苗', '年度加强']], lines: ['打完睡了一下午，晚饭照吃。'] },
  { type: '养育', tag: '疫苗', every: 365, pets: [2], titles: [['狂犬疫苗', '年度加强']], lines: ['在诊室门口刹车，抱进去的。本子盖好章了。'] },
  { type: '养育', tag: '异常', every: 150, pets: all, titles: [['打喷嚏'], ['软便'], ['呕吐']], lines: ['一天两次，精神和胃口都好，先观察。', '大概是吃太快了，第二天就好了。'] },
  { type: '随手记', tag: '随手记', every: 13, pets: all, lines: ['睡着了还在蹬腿，梦里应该跑赢了。', '下雨天，我们俩在窗边看了半小时。', '今天第一次主动把头放在我手上。', '快递箱比三百块的窝好用。', '出差三天回来，先闻了五分钟才肯认我。', '把我的拖鞋藏了一只，至今没找到。', '叫了一声名字，真的回头了。'] },
]

/** Important days in the life of a pet. `after` is the number of days since the owner got the pet. */
export const bigDays: readonly { after: number; title: string; pets: readonly (1 | 2 | 3)[]; line: string }[] = [
  { after: 0, title: '到家日', pets: all, line: '在角落里躲了一晚上，早上起来坐在我枕头边。' },
  { after: 2, title: '第一次吃猫粮', pets: [1], line: '吃三口，抬头看看我，再吃三口。' },
  { after: 15, title: '第一次搞破坏', pets: catsAndDogs, line: '卷纸牺牲了，全家最开心的是它。' },
  { after: 60, title: '第一次出门', pets: [2], line: '走了五十米，闻了四十九米。' },
  { after: 240, title: '绝育', pets: catsAndDogs, line: '手术顺利，戴着头套撞了一晚上门框。' },
  { after: 365, title: '生日', pets: all, line: '蛋糕没怎么吃，包装盒玩了两个小时。' },
]
