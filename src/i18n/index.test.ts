import { expect, it } from 'vitest'
import { t } from './index'

it('fills in the placeholders of a text', () => {
  expect(t('release.title', { appName: t('main.appName') })).toBe('在Lumeko社区')
  expect(t('topic.contentCount', { count: 0 })).toBe('0篇内容')
  expect(t('home.range', { range: 3 })).toBe('3公里范围内有{people}人')
})
