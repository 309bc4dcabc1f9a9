import { expect, it } from 'vitest'
import { H5_BASE } from '@/config'
import { startPages, topPage } from '@/platform/pageStack'
import { openScannedText } from './scan'

it("opens the page from one of the app's QR codes, and ignores other codes", () => {
  startPages({ entry: 'home', has: (route) => ['home', 'pages/my/my-info'].includes(route), load: () => ({}) })
  for (const text of ['https://example.com/#/pages/my/my-info?id=7', '/pages/my/my-info?id=7', '猫', `${H5_BASE}/pages/gone?id=7`]) {
    openScannedText(text)
    expect(topPage()?.route, text).toBe('home')
  }
  openScannedText(`${H5_BASE}/pages/my/my-info?id=7`)
  expect(topPage()).toMatchObject({ route: 'pages/my/my-info', query: { id: '7' } })
})
