import { markRaw } from 'vue'
import DuelIcon from '~icons/ph/sword-duotone'
import VoteIcon from '~icons/ph/chart-bar-horizontal-duotone'

/** The texts, icons and limits of the two types of polls. The keys are the values of a poll's `type`. */
export const kinds = {
  '1': { head: '投票', icon: markRaw(VoteIcon), summary: '可添加3-5个选项', fewest: 3, most: 5, longestOption: 14 },
  '2': { head: 'PK', icon: markRaw(DuelIcon), summary: '可添加2个选项', fewest: 2, most: 2, longestOption: 6 },
}
