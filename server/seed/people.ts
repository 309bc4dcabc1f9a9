/*
 * Gives each short name of the demo data a full user profile. The record is keyed by the name
 * type, so a name without a profile, or a profile without a name, fails type checking; a new user
 * therefore needs changes in both places. Other seed data refers to users by the short name, while
 * the profile holds what is displayed. The phone numbers depend on positions in the list of names,
 * not on the order of the profiles, so inserting a name in the middle shifts the numbers of those
 * after it, and appending does not.
 */
import type { Name } from './names.ts'

/**
 * The profile of one user. The short name isn't repeated in it, since it is the key under which
 * the profile is stored.
 */
export interface Person {
  /**
   * The displayed name. Some posts mention a user by this exact text between u tags, for example
   * 是诗雨呀 in a post by laozhou, so a changed name has to be changed there as well.
   */
  name: string
  /**
   * A picture name without folder or extension, unlike the full paths in the list of newcomer
   * avatars. It may be a pet's picture: the avatar of qiqi, "chaiqi-avatar", is also the key of
   * her dog in the pets data. Some names end in "-2", as in "buding-avatar-2", which the key type
   * of the pets would not accept.
   */
  avatar: string
  /** 1 male, 2 female, 0 not given. */
  sex: 0 | 1 | 2
  /**
   * Both parts are filled in even where province and city are the same, so Shanghai appears twice.
   * There is no district here, in contrast to the place of a shop.
   */
  place: [province: string, city: string]
  motto: string
  /**
   * A fixed starting value, not computed from posts or followers. The values range from 260 for
   * nanfeng to 20000 for helper.
   */
  charm: number
  /**
   * Set only to true, on five profiles, and left out otherwise. A missing value reads as
   * undefined, so test it for truthiness; a comparison with false would miss the ordinary users.
   */
  isCertified?: boolean
}

/** The users of the demo data. Their phone numbers are 13800000001, 13800000002 and so on, in the order of `names`. */
export const people: Record<Name, Person> = {
  linxia: { name: '林夏', avatar: 'linxia-avatar', sex: 2, place: ['上海市', '上海市'], motto: '一只橘猫和一只白猫的合法室友', charm: 4820 },
  achen: { name: '阿晨不加班', avatar: 'achen-avatar', sex: 1, place: ['广东省', '深圳市'], motto: '六点准时下班，因为闪电在等我', charm: 2360 },
  xiaoman: { name: '小满今天也很困', avatar: 'xiaoman-avatar', sex: 2, place: ['浙江省', '杭州市'], motto: '黑猫招财，虽然还没招到', charm: 3150 },
  laozhou: { name: '老周遛狗记', avatar: 'laozhou-avatar', sex: 1, place: ['四川省', '成都市'], motto: '每天两万步，狗遛我', charm: 5230 },
  suyi: { name: '苏一一', avatar: 'suyi-avatar', sex: 2, place: ['江苏省', '南京市'], motto: '布偶掉毛的声音，我听得见', charm: 6100 },
  doctorxu: { name: '许医生聊宠物', avatar: 'doctorxu-avatar', sex: 1, place: ['北京市', '北京市'], motto: '执业兽医，十二年，只说能负责的话', charm: 12800, isCertified: true },
  jiangnan: { name: '江南听雨', avatar: 'jiangnan-avatar', sex: 2, place: ['江苏省', '苏州市'], motto: '院子里有一只狸花，它比我先来', charm: 1980 },
  wangyi: { name: '王阿姨的后院', avatar: 'wangyi-avatar', sex: 2, place: ['山东省', '济南市'], motto: '退休了，养狗养鸭养花', charm: 7420 },
  kiki: { name: 'KiKi酱', avatar: 'kiki-avatar', sex: 2, place: ['福建省', '厦门市'], motto: '兔子没有声音，但是很会生气', charm: 2870 },
  dalong: { name: '大龙露营中', avatar: 'dalong-avatar', sex: 1, place: ['云南省', '昆明市'], motto: '帐篷、火、二哈，缺一不可', charm: 3660 },
  moli: { name: '茉莉不是花', avatar: 'moli-avatar', sex: 2, place: ['湖北省', '武汉市'], motto: '和蓝蓝一起看完了整个书架', charm: 1540 },
  shiyu: { name: '是诗雨呀', avatar: 'shiyu-avatar', sex: 2, place: ['湖南省', '长沙市'], motto: '腿短的人和腿短的狗', charm: 4410 },
  haozi: { name: '仓鼠饲养员浩子', avatar: 'haozi-avatar', sex: 1, place: ['河南省', '郑州市'], motto: '两只仓鼠，两个笼子，一个都不能少', charm: 1320 },
  chenma: { name: '陈妈的小厨房', avatar: 'chenma-avatar', sex: 2, place: ['广东省', '广州市'], motto: '给毛孩子做饭的第六年', charm: 9350, isCertified: true },
  nana: { name: '娜娜子', avatar: 'nana-avatar', sex: 2, place: ['重庆市', '重庆市'], motto: '三花都是美女，这是规定', charm: 2240 },
  fangfang: { name: '方方老师训犬', avatar: 'fangfang-avatar', sex: 2, place: ['天津市', '天津市'], motto: '不打不骂，慢慢教，都能学会', charm: 11060, isCertified: true },
  qiqi: { name: '柴七七', avatar: 'chaiqi-avatar', sex: 2, place: ['辽宁省', '大连市'], motto: '七七说它不想回家', charm: 3890 },
  xueqiu: { name: '雪球的人类', avatar: 'xueqiu-avatar', sex: 1, place: ['吉林省', '长春市'], motto: '吸尘器用坏了三个', charm: 2750 },
  changchang: { name: '肠肠不长', avatar: 'changchang-avatar', sex: 1, place: ['陕西省', '西安市'], motto: '腊肠犬后援会会长，会员一名', charm: 1760 },
  niuniu: { name: '牛牛日记', avatar: 'niuniu-avatar', sex: 0, place: ['浙江省', '宁波市'], motto: '呼噜声是最好的白噪音', charm: 1430 },
  banban: { name: '斑斑和我', avatar: 'banban-avatar', sex: 2, place: ['安徽省', '合肥市'], motto: '领养的，心里是原装的', charm: 2130 },
  boluo: { name: '菠萝吹雪', avatar: 'boluo-avatar', sex: 2, place: ['海南省', '海口市'], motto: '菠萝是猫，不是水果', charm: 980 },
  doudou: { name: '豆豆家的铲屎官', avatar: 'doudou-avatar', sex: 1, place: ['河北省', '石家庄市'], motto: '上班是为了给豆豆买罐头', charm: 1650 },
  mianhua: { name: '棉花糖不甜', avatar: 'mianhua-avatar', sex: 2, place: ['黑龙江省', '哈尔滨市'], motto: '外面零下二十度，怀里三十八度五', charm: 2020 },
  xuegao: { name: '雪糕化了', avatar: 'xuegao-avatar', sex: 2, place: ['江西省', '南昌市'], motto: '冬天是煤炭，夏天是雪糕', charm: 1890 },
  kele: { name: '可乐加冰', avatar: 'kele-avatar', sex: 1, place: ['广西壮族自治区', '桂林市'], motto: '垂耳兔的耳朵是用来听零食袋的', charm: 1210 },
  huihui: { name: '灰灰爱吃草', avatar: 'huihui-avatar', sex: 2, place: ['内蒙古自治区', '呼和浩特市'], motto: '草原上长大的兔子', charm: 890 },
  bobo: { name: '波波的草料间', avatar: 'bobo-avatar', sex: 0, place: ['贵州省', '贵阳市'], motto: '听见冰箱门响就会叫的豚鼠', charm: 760 },
  liulian: { name: '榴莲不扎手', avatar: 'liulian-avatar', sex: 1, place: ['广东省', '佛山市'], motto: '刺猬也会翻肚皮的', charm: 1130 },
  douya: { name: '豆芽说你好', avatar: 'douya-avatar', sex: 2, place: ['四川省', '绵阳市'], motto: '会说四句话，有三句是骂我', charm: 1980 },
  yangyang: { name: '玄凤小太阳', avatar: 'xiaotaiyang-avatar', sex: 2, place: ['福建省', '福州市'], motto: '腮红是天生的', charm: 1340 },
  manman: { name: '慢慢来比较快', avatar: 'manman-avatar', sex: 1, place: ['湖北省', '宜昌市'], motto: '养龟第九年，学会了等', charm: 1570 },
  yugang: { name: '一缸烟火', avatar: 'jinyu-avatar', sex: 1, place: ['北京市', '北京市'], motto: '养鱼先养水，养水先养心', charm: 1090 },
  helper: { name: 'Lumeko小助手', avatar: 'buding-avatar-2', sex: 0, place: ['上海市', '上海市'], motto: '有问题就来找我，活动也看这里', charm: 20000, isCertified: true },
  shelter: { name: '有家流浪动物救助', avatar: 'xiaohu-avatar-2', sex: 0, place: ['上海市', '上海市'], motto: '等一个家的毛孩子，都在这里', charm: 15200, isCertified: true },
  abu: { name: '拍宠物的阿布', avatar: 'lantian-avatar', sex: 1, place: ['云南省', '大理市'], motto: '蹲下来，和它一样高，再按快门', charm: 8640 },
  ningmeng: { name: '柠檬气泡水', avatar: 'gaga-avatar', sex: 2, place: ['上海市', '上海市'], motto: '云养宠资深用户，正在攒钱接猫', charm: 320 },
  nanfeng: { name: '南风知我意', avatar: 'tutu-avatar-2', sex: 2, place: ['广东省', '珠海市'], motto: '爸妈不让养，来这里过瘾', charm: 260 },
  tudou: { name: '土豆炖牛腩', avatar: 'zhima-avatar', sex: 1, place: ['辽宁省', '沈阳市'], motto: '新手，什么都想问', charm: 410 },
  yueliang: { name: '月亮邮递员', avatar: 'meiqiu-avatar-2', sex: 2, place: ['甘肃省', '兰州市'], motto: '小区十二只流浪猫的干妈', charm: 3020 },
}
