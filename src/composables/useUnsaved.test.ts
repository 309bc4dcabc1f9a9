import { expect, test } from 'vitest'
import { layers } from '@/platform/layers'
import { back, pages, relaunch, startPages } from '@/platform/pageStack'
import { makeOnPage } from '@/platform/testing'
import { useUnsaved } from './useUnsaved'

test('asks before leaving only if something was changed, even if the form was touched while it loaded', () => {
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  const touch = () => document.dispatchEvent(new Event('pointerdown'))
  for (const [typed, isAsked] of [['', false], ['，改了', true]] as const) {
    relaunch('home')
    let form: string[] | null = null
    makeOnPage(() => useUnsaved(() => form))
    touch()
    form = ['原文']
    touch()
    form = [`原文${typed}`]
    back()
    expect(pages).toHaveLength(isAsked ? 2 : 1)
    expect(layers).toHaveLength(isAsked ? 1 : 0)
  }
})
