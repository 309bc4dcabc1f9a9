import { getStringByte } from '@/utils/validate'

const minByte = 4
export const maxByte = 20

/** Returns what is wrong with a nickname, or an empty text if it is valid or nothing is typed yet. */
export function nicknameFault(name: string): string {
  const length = getStringByte(name)
  if (!length) return ''
  if (length < minByte) return `昵称最少需要${minByte}个字符`
  if (length > maxByte) return `昵称最多${maxByte}个字符`
  return /^[\w\u4E00-\u9FA5]+$/.test(name) ? '' : '昵称不能包含特殊字符'
}
