import type { CircleNotice } from '../../src/api/circle.ts'
import { idOf } from './ids.ts'

const [notice, announcement] = [1, 2]
const article = (title: string) => `/pages/home/article/index?id=${idOf('article', title)}`
const activity = (title: string) => `/pages/theme/act-detail?id=${idOf('activity', title)}`

const told: Record<string, [noticeType: number, noticeTitle: string, href: string][]> = {
  橘猫后援会: [
    [announcement, '每周三上秤，发图打卡，谁也别想跑', '/chatSub/group/square'],
    [notice, '新来的先看看：猫喝水少不是小事', article('猫喝水少不是小事：六个让它多喝一点的办法')],
  ],
  遛狗打卡: [
    [notice, '周六早上七点半，公园南门一起遛', activity('周六早上一起遛狗')],
    [announcement, '每天遛多久才够？答案在这里', article('每天遛多久才够？大型犬主人的三年记录')],
  ],
  训犬小课堂: [[notice, '公开课还有名额：让牵引绳松下来', activity('公开课：让牵引绳松下来')]],
  有问题问医生: [[announcement, '提问前请先读：第一年的疫苗和驱虫', article('第一年的疫苗和驱虫，一张表说清楚')]],
  等一个家: [[notice, '领养日：来见见它们', activity('领养日：来见见它们')]],
}

/** The notices at the top of a circle's page, by the id of the circle. */
export const circleNotices = new Map(
  Object.entries(told).map(([circle, notices]) => [
    idOf('circle', circle),
    notices.map(([noticeType, noticeTitle, href]): CircleNotice => ({ id: idOf('circleNotice', noticeTitle), noticeType, noticeTitle, href, hrefType: 0 })),
  ]),
)
