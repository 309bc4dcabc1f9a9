import { expect, it, vi } from 'vitest'
import { watchKeyboard } from './keyboard'

it('does not mistake a zoomed page for an open keyboard', () => {
  const visible = Object.assign(new EventTarget(), { height: 812, scale: 1, offsetTop: 0 })
  vi.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(812)
  Object.assign(window, { visualViewport: visible })
  watchKeyboard()
  const { style } = document.documentElement
  const shown = [
    { height: 507.4999, scale: 1.6 },
    { height: 811.9999, scale: 1 },
    { height: 512, scale: 1 },
  ].map((change) => {
    Object.assign(visible, change).dispatchEvent(new Event('resize'))
    return { keyboard: style.getPropertyValue('--keyboard-height'), panel: style.getPropertyValue('--panel-height') }
  })
  expect(shown).toEqual([{ keyboard: '0px', panel: '' }, { keyboard: '0px', panel: '' }, { keyboard: '300px', panel: '300px' }])
})
