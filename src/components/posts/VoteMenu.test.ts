import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { VoteInfo } from '@/api/vote'
import VoteMenu from './VoteMenu.vue'

const toggle = vi.fn(() => Promise.resolve(true))
const votes = { isBusy: () => false, toggle }

function poll(type: VoteInfo['type'], counts: number[], userVoteId = ''): VoteInfo {
  const options = counts.map((count, place) => ({ id: String(place), content: `答案${place}`, count }))
  return { type, title: '选哪个？', options, totalCount: counts.reduce((sum, count) => sum + count), userVoteId }
}
const show = (voteInfo: VoteInfo) => mount(VoteMenu, { props: { voteInfo, host: { userId: '1', userName: 'Amy', avatarUrl: '' }, votes } })
const widths = (menu: ReturnType<typeof show>, part: string) => menu.findAll<HTMLElement>(part).map(({ element }) => Math.round(parseFloat(element.style.width)))

it('in a poll with two sides, a side is as wide as its share of the votes, but has at least 20% unless nobody chose it', () => {
  const cases: [counts: [number, number], sides: number[], percentages: string[]][] = [
    [[1, 0], [100, 0], ['100%', '0%']],
    [[2, 1], [67, 33], ['67%', '33%']],
    [[9, 1], [80, 20], ['90%', '10%']],
    [[1, 9], [20, 80], ['10%', '90%']],
  ]
  for (const [counts, sides, percentages] of cases) {
    const menu = show(poll('2', counts, '0'))
    expect(widths(menu, '.vote-side')).toEqual(sides)
    expect(menu.findAll('strong').map((part) => part.text())).toEqual(percentages)
    expect(menu.get('footer').text()).toBe(`已选择“答案0”${counts[0] + counts[1]}人参与`)
  }
  expect(widths(show(poll('2', [9, 1])), '.vote-side')).toEqual([50, 50])
})

it('shows the results only after the user has voted, and accepts one vote', async () => {
  const menu = show(poll('1', [3, 1, 0]))
  expect(widths(menu, 'i')).toEqual([0, 0, 0])
  expect(menu.text()).toBe('选哪个？答案0答案1答案2最多选择一项')
  await menu.findAll('.vote-option')[1]?.trigger('click')
  expect(toggle.mock.calls).toEqual([[{ id: '1', content: '答案1', count: 1 }]])

  await menu.setProps({ voteInfo: poll('1', [3, 2, 0], '1') })
  expect(widths(menu, 'i')).toEqual([60, 40, 0])
  expect(menu.get('footer').text()).toBe('已选择 “答案1”5人参与')
  await menu.findAll('.vote-option')[0]?.trigger('click')
  expect(toggle).toHaveBeenCalledTimes(1)
})
