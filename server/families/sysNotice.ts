import type { SysNotice } from '../../src/api/notice.ts'
import { page, type Family } from '../family.ts'
import { now, timeText } from '../times.ts'

const day = 24 * 3600
const started = now()

/** What the operator tells everybody, the latest first. */
const announcements = [
  announcement(1, '活动', '晒出你家主子的睡姿', '<p>带上话题发布一张睡姿照，点赞最多的十位铲屎官将获得一份冻干零食。</p>'),
  announcement(4, '公告', '社区规范更新', '<p>为了更友善的交流环境，我们更新了<b>社区规范</b>，发布前请先阅读。</p>', '/pagesSub/agreement/agreement?id=qunliao'),
  announcement(12, '提醒', '高温天气养宠提示', '<p>午后地面温度较高，遛狗请避开十一点到十六点，并随身携带饮用水。</p>'),
  announcement(30, '公告', '欢迎来到Lumeko', '<p>在这里记录它的每一天，也认识更多同样爱它们的人。</p>'),
]

export default {
  list: ({ input }) => page(announcements, input),
} satisfies Family

function announcement(daysAgo: number, noticeType: string, noticeTitle: string, noticeContent: string, href = ''): SysNotice {
  const createTime = timeText(started - daysAgo * day)
  return { noticeId: String(daysAgo), noticeType, listClass: 'primary', noticeTitle, noticeContent, remark: 'Lumeko团队', createTime, href, hrefType: 0 }
}
