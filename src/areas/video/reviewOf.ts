import { isProtect, isTrial, type DynamicInfo } from '@/api/dynamic'

/** Returns the message for a post that is still being reviewed or was rejected, or an empty text for an approved post. */
export function reviewOf({ isCheck }: DynamicInfo): string {
  if (isTrial(isCheck)) return '该动态正在审核中'
  return isProtect(isCheck) ? '该动态审核不通过' : ''
}
