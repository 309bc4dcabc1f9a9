import { expect, test } from 'vitest'
import { notice, showLoading } from './notices'
import { back, openPage, startPages } from './pageStack'

test('the loading mark disappears when its page is closed', () => {
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  openPage('form')
  showLoading()
  expect(notice.isShown).toBe(true)
  back()
  expect(notice.isShown).toBe(false)
})
