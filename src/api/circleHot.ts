import type { CircleRow } from './circle'
import { rows } from './mainAjax'
import type { Paging } from './records'

/** A circle with pictures of what is posted there. */
export interface RecommendedCircle extends Pick<CircleRow, 'id' | 'circleName' | 'joinCount'> {
  imgList: string[]
}

/** The three that are on top of the page of all circles. */
export const topHotList = () => rows<CircleRow>('/circleInfo/topHotList', { pageSize: 3 }, { circleName: '', joinCount: 0, userList: [] })
export const recommendList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<RecommendedCircle>('/circleInfo/recList', { pageNo, pageSize }, { joinCount: 0, imgList: [] })
