import type { SysNotice } from '../../src/api/notice.ts'
import { timeText } from '../times.ts'
import { day, present } from './chance.ts'
import { idOf } from './ids.ts'

type Announcement = Pick<SysNotice, 'noticeType' | 'listClass' | 'noticeTitle' | 'noticeContent'> & Partial<SysNotice>

/** The operator's announcements to all users, the latest first. */
const told: [daysAgo: number, Announcement][] = [
  [0.1, { noticeType: '活动', listClass: 'warning', noticeTitle: '晒出你家主子的睡姿', noticeContent: '<p>带上话题发布一张睡姿照，点赞最多的十位铲屎官将获得一份冻干零食。</p>', href: `/pagesSub/topic/detail/index?id=${idOf('topic', '睡姿大赏')}` }],
  [
    1,
    {
      noticeType: '推荐',
      listClass: 'success',
      noticeTitle: '话题广场，看看大家在聊什么',
      noticeContent: '<p>睡姿、露营、第一次洗澡，每个话题下都有人在等你的故事。</p>',
      href: '/pagesSub/topic/index',
    },
  ],
  [
    3,
    {
      noticeType: '推荐',
      listClass: 'success',
      noticeTitle: '疫苗和驱虫，一张表说清楚',
      noticeContent: '<p>什么时候打、打几针、隔多久驱一次虫，<b>第一年</b>的日程都在这篇文章里。</p>',
      href: `/pages/home/article/index?id=${idOf('article', '第一年的疫苗和驱虫，一张表说清楚')}`,
    },
  ],
  [
    5,
    {
      noticeType: '推荐',
      listClass: 'success',
      noticeTitle: '友圈开张，找到和你一样的人',
      noticeContent: '<p>橘猫、短腿、半夜跑轮的仓鼠，每一种热爱都有自己的圈子。没有找到？那就<b>创建一个</b>。</p>',
      href: '/pages/circle/circle',
    },
  ],
  [
    8,
    {
      noticeType: '公告',
      listClass: 'primary',
      noticeTitle: '社区规范更新',
      noticeContent: '<p>为了更友善的交流环境，我们更新了<b>社区规范</b>：</p><ul><li>请善待每一只动物，也善待它的主人</li><li>买卖活体的内容会被下架</li><li>看病请先去医院，网友的建议只供参考</li></ul>',
      href: '/pagesSub/agreement/agreement?id=qunliao',
    },
  ],
  [12, { noticeType: '推荐', listClass: 'success', noticeTitle: '你的宠物、罐头和订单，都在一页里', noticeContent: '<p>买家中心收好了你的每一样东西：宠物、罐头、礼物、订单，还有官方认证的入口。</p>', href: '/pages/my/my-old?role=buyer' }],
  [21, { noticeType: '提醒', listClass: 'danger', noticeTitle: '天冷了，出门前看看车底', noticeContent: '<p>流浪猫会躲进发动机舱取暖。上车前拍一拍引擎盖，给它们一点离开的时间。</p>' }],
  [400, { noticeType: '', listClass: '', noticeTitle: '欢迎来到Lumeko', noticeContent: '<p>在这里记录它的每一天，也认识更多同样爱它们的人。</p>' }],
]

export const announcements: SysNotice[] = told.map(([daysAgo, announcement], place) => ({
  noticeId: String(place + 1),
  remark: 'Lumeko团队',
  createTime: timeText(present - daysAgo * day),
  href: '',
  hrefType: 0,
  ...announcement,
}))
