import 'fake-indexeddb/auto'
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { FeedCard as Card } from '@/api/dynamic'
import type { UserInfo } from '@/api/user'
import { useUserStore } from '@/store/modules/user'
import { cardHeight, coverHeight, fullCardHeight, likesOf, textOf } from './cardLook'
import FeedCard from './FeedCard.vue'

const likes = { isBusy: () => false, toggle: () => Promise.resolve(true) }
const post = (fields: Partial<Card> = {}) =>
  ({
    group: 'dynamic',
    type: 2,
    dynamicId: 'd1',
    userId: 'u',
    userName: '小林',
    avatarUrl: '',
    coverImage: '',
    title: '',
    content: 'hi <u>Amy</u> <e>微笑</e>!',
    topicNames: '',
    addr: '',
    praiseCount: 0,
    isPraise: 0,
    ...fields,
  }) as Card

beforeEach(() => {
  setActivePinia(createPinia())
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
})

it("shows the user's current name on their own cards", async () => {
  await useUserStore().login({ token: 't', userInfo: { userId: 'u', userName: '新名字' } as UserInfo })
  const names = ['u', 'v'].map((userId) => mount(FeedCard, { props: { card: post({ userId }), likes } }).get('.byline').text())
  expect(names).toEqual(['新名字', '小林'])
})

it('a tap removes a card whose item was deleted', async () => {
  const card = mount(FeedCard, { props: { card: post({ isDelete: '1' }), likes } })
  await card.get('.feed-deleted').trigger('click')
  expect(card.emitted('remove')).toHaveLength(1)
})

it('a card shows the text of a post, but in the home feed it shows the title', () => {
  expect(textOf(post())).toBe('hi @Amy  !')
  const titled = post({ title: '标题', content: '正文' })
  expect(textOf(titled)).toBe('正文')
  expect(textOf(titled, true)).toBe('标题')
})

it('a card shortens the number of likes, except in the home feed', () => {
  expect([0, 999, 1000, 9999, 10_000].map((praiseCount) => likesOf(post({ praiseCount })))).toEqual(['赞', 999, '1.0k', '10.0k', '1.0w'])
  expect(likesOf(post({ praiseCount: 1000 }), true)).toBe(1000)
})

it('calculates the height of a card, even if the size of its cover is unknown', () => {
  const ratios = [{}, { width: 500, height: 2000 }, { width: 1080, height: 1080 }].map((size) => coverHeight(post(size)) / 3.35)
  expect(ratios.map((ratio) => ratio.toFixed(4))).toEqual(['0.5625', '1.2500', '1.0000'])
  expect(fullCardHeight(post({ topicNames: '晒猫' })) - cardHeight(post())).toBeCloseTo(0.4)
})
