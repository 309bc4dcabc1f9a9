import type { CircleRow } from './circle'
import { rows } from './mainAjax'
import type { Paging } from './records'

/** A recommended circle, with pictures from its posts. */
export interface RecommendedCircle extends Pick<CircleRow, 'id' | 'circleName' | 'joinCount'> {
  imgList: string[]
}

/** The three circles at the top of the page that lists all circles. */
export const topHotList = () => rows<CircleRow>('/circleInfo/topHotList', { pageSize: 3 }, { circleName: '', joinCount: 0, userList: [] })
export const recommendList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<RecommendedCircle>('/circleInfo/recList', { pageNo, pageSize }, { joinCount: 0, imgList: [] })
