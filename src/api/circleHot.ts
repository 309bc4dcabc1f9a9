import type { CircleRow } from './circle'
import { rows } from './mainAjax'
import type { Paging } from './records'

/** A recommended circle, with pictures from its posts. */
export interface RecommendedCircle extends Pick<CircleRow, 'id' | 'circleName' | 'joinCount'> {
  imgList: string[]
}

/** Returns the three most popular circles, which are shown at the top of the circles page. */
export const topHotList = () => rows<CircleRow>('/circleInfo/topHotList', { pageSize: 3 }, { circleName: '', joinCount: 0, userList: [] })
export const recommendList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<RecommendedCircle>('/circleInfo/recList', { pageNo, pageSize }, { joinCount: 0, imgList: [] })
