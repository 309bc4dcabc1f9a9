import GirlIcon from '~icons/ph/gender-female-bold'
import BoyIcon from '~icons/ph/gender-male-bold'

/** The server's codes for a pet's sex and for whether it is sterilised. */
export const sexes = [
  { value: 1, label: '男孩子', icon: BoyIcon },
  { value: 2, label: '女孩子', icon: GirlIcon },
]
export const sterilizations = [
  { value: 0, label: '未绝育' },
  { value: 1, label: '已绝育' },
  { value: 2, label: '不清楚' },
]
