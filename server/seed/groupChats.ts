import type { Name } from './names.ts'

export interface GroupChat {
  name: string
  owner: Name
  avatar: string
  label: string
  brief: string
  addr?: string
  admins?: Name[]
  muted?: Name[]
  /** Users who have sent a request to join. If there are any, all new members of the group need an approval. */
  asking?: Name[]
  /** The number of additional members who write nothing. `crowd.ts` creates them. */
  crowd?: number
}

export const groupChats: GroupChat[] = [
  {
    name: '橘猫减肥互助群',
    owner: 'linxia',
    avatar: 'buding-studio-square',
    label: '橘猫',
    brief: '每周三上秤，谁也别想跑。先称人，再抱着猫称一次，相减。',
    addr: '上海市',
    admins: ['niuniu', 'nana'],
    muted: ['changchang'],
    asking: ['yueliang', 'tudou', 'ningmeng'],
  },
  { name: '早上七点公园见', owner: 'laozhou', avatar: 'jimao-park-square', label: '晨练遛狗', brief: '东湖公园南门集合，下雨照常。大狗小狗都欢迎，请带好绳子和袋子。', addr: '东湖公园', crowd: 36 },
  { name: '短腿也要跑起来', owner: 'shiyu', avatar: 'duanduan-studio-square', label: '柯基', brief: '腿短，但是频率高' },
  { name: '今天做什么饭', owner: 'chenma', avatar: 'juanjuan-meal-square', label: '自制鲜食', brief: '南瓜、鸡胸肉和一点耐心', crowd: 92 },
  { name: '周末带狗去哪儿', owner: 'dalong', avatar: 'erha-mountain-square', label: '露营徒步', brief: '周四定地方，周六出发，周日睡觉' },
  { name: '拍猫交流群', owner: 'abu', avatar: 'lantian-studio-square', label: '拍照', brief: '蹲下来，和它一样高，再按快门', muted: ['linxia'] },
  { name: '新手铲屎官报到处', owner: 'helper', avatar: 'still-toys-square', label: '新手养猫', brief: '第一次养，什么都可以问。先看公告，再发问题，别怕问题小。', admins: ['linxia', 'doctorxu', 'fangfang'], muted: ['kele'], crowd: 460 },
  { name: '训犬小课堂', owner: 'fangfang', avatar: 'mantou-avatar', label: '训犬', brief: '不打不骂，每天三分钟。进群请先说说你家狗狗多大了。', asking: ['linxia', 'achen', 'tudou'], crowd: 48 },
  { name: '兔兔很安静', owner: 'kiki', avatar: 'tutu-studio-square', label: '兔兔', brief: '跺脚的声音除外' },
  { name: '疫苗驱虫提醒群', owner: 'doctorxu', avatar: 'jingzhang-clinic-square', label: '疫苗驱虫', brief: '每月一号提醒一次，平时不吵你', crowd: 150 },
  { name: '领养代替购买', owner: 'shelter', avatar: 'sanmao-basket-square', label: '领养', brief: '等一个家的毛孩子，每天在这里更新', asking: ['yueliang'], crowd: 118 },
  { name: '黑猫招财研究所', owner: 'xiaoman', avatar: 'meiqiu-studio-square', label: '田园猫', brief: '研究了三年，还没有结论' },
  { name: '鹦鹉今天说了什么', owner: 'douya', avatar: 'bige-studio-square', label: '鸟类', brief: '每天一句，文责自负' },
  { name: '布偶掉毛自救会', owner: 'suyi', avatar: 'naigai-avatar', label: '布偶', brief: '梳子、滚筒、扫地机，谁好用说谁', crowd: 21 },
  { name: '仓鼠轮子夜跑团', owner: 'haozi', avatar: 'zhima-studio-square', label: '仓鼠', brief: '凌晨两点，准时开跑' },
  { name: '一缸好水', owner: 'yugang', avatar: 'jinyu-avatar', label: '水族', brief: '养鱼先养水，换水不超过三分之一' },
  { name: '老年宠物陪伴群', owner: 'wangyi', avatar: 'dahuang-avatar', label: '老年宠物', brief: '十岁以上的它，慢一点也没关系' },
  { name: '罐头测评小组', owner: 'doudou', avatar: 'still-kibble-square', label: '粮和罐头', brief: '只说它吃不吃，不说广告', crowd: 33 },
]

/** Group announcements that aren't messages in `chats.ts`, the oldest first. */
export const groupNotices: [group: string, daysAgo: number, content: string][] = [
  ['新手铲屎官报到处', 90, '1.本群提倡平等礼貌的交流，积极和谐互动\n2.禁止发布广告、恶意刷屏\n3.不遵守规定、言论不当的成员会被踢出群哦'],
  ['橘猫减肥互助群', 40, '称重方法：先称自己，再抱着猫称一次，相减。别只写“好像瘦了”。'],
  ['新手铲屎官报到处', 12, '周五晚上八点，许医生在群里回答关于疫苗的问题，可以先把问题写下来。'],
]
