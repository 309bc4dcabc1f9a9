import { expect, test } from 'vitest'
import { notice, showLoading } from './notices'
import { back, openPage, startPages } from './pageStack'

test('a loading mark takes no taps on the page below, once its own page is gone', () => {
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  openPage('form')
  showLoading()
  expect(notice.isShown).toBe(true)
  back()
  expect(notice.isShown).toBe(false)
})
