import { isProtect, isTrial, type DynamicInfo } from '@/api/dynamic'

/** Why a video can't be seen by everybody yet. */
export function reviewOf({ isCheck }: DynamicInfo): string {
  if (isTrial(isCheck)) return '该动态正在审核中'
  return isProtect(isCheck) ? '该动态审核不通过' : ''
}
