import { rows } from './mainAjax'
import type { Paging } from './records'

export interface CircleInfo {
  id: string
  circleName: string
  /** Empty when none. */
  coverImage: string
  brief: string
  joinCount: number
  /** Some of its members. */
  userList: { avatarUrl: string }[]
}

/** A circle as it is named beside posts, with how often. */
export interface CircleName {
  id: string
  circleName: string
  citeCount: number
}

/** A section of a circle. */
export interface CircleModule {
  id: string
  moduleName: string
  sortNo: number
}

export const topHotList = () => rows<CircleInfo>('/circleInfo/topHotList')
export const listAll = () => rows<CircleName>('/circleInfo/listAll')
/** In the order in which they are shown. */
export const getModules = ({ id, pageNo = 1, pageSize = 999 }: Paging & { id: string }) =>
  rows<CircleModule>('/circleModule/byCircleList', { id, pageNo, pageSize })
