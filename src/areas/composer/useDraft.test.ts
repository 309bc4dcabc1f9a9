import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import type { MediaItem } from '@/api/records'
import { storageKey } from '@/config'
import { layers } from '@/platform/layers'
import { back, pages, relaunch, startPages } from '@/platform/pageStack'
import { makeOnPage } from '@/platform/testing'
import * as storage from '@/utils/storage'
import { useDraft } from './useDraft'
import { usePostForm } from './usePostForm'
import { useTarget } from './useTarget'

const key = storageKey.postDraft
const pictures = (count: number): MediaItem[] => Array.from({ length: count }, () => ({ mediaUrl: '/full', smallUrl: '/small', width: 3, height: 4 }))
const settled = () => new Promise((resolve) => setTimeout(resolve, 20))
const answer = async (value?: boolean) => {
  layers.at(-1)?.answer(value)
  await settled()
}

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))
beforeEach(async () => {
  setActivePinia(createPinia())
  relaunch('home')
  await storage.remove(key)
})

function openComposer() {
  return makeOnPage(() => {
    const [form, target, tags] = [usePostForm(), useTarget(), reactive({ topics: [], themes: [] })]
    return { form, target, draft: useDraft({ form, target, tags, setText: form.write }) }
  }).made
}

/** Leaves a draft behind, as an earlier visit did. */
async function keep({ images = pictures(0), text = '草稿', circle = '' }) {
  const { form, target, draft } = openComposer()
  form.media.restore('picture', images)
  form.write([text])
  if (circle) Object.assign(target, { circle: { id: circle, circleName: circle }, moduleId: `section of ${circle}` })
  await draft.save()
}
const isKept = async () => Boolean(await storage.get(key))

test.each([
  { picked: 0, drafted: 9, together: 9, isLeft: false },
  { picked: 2, drafted: 7, together: 9, isLeft: false },
  { picked: 3, drafted: 7, together: 3, isLeft: true },
])('$picked pictures just picked and $drafted of a draft make $together', async ({ picked, drafted, together, isLeft }) => {
  await keep({ images: pictures(drafted) })
  const { form, draft } = openComposer()
  form.media.restore('picture', pictures(picked))
  const isOffered = draft.offer()
  await settled()
  await answer(true)
  expect([await isOffered, form.media.entries.length, form.contents]).toEqual([true, together, ['草稿']])
  expect(await isKept(), 'it is safe until the composer is left').toBe(true)
  back()
  await answer(false)
  expect([pages.length, await isKept()]).toEqual([1, isLeft])
})

test('the circle that the composer was opened for keeps its own section', async () => {
  await keep({ circle: 'cats' })
  const { target, draft } = openComposer()
  target.circle = { id: 'dogs', circleName: 'dogs' }
  void draft.offer()
  await settled()
  await answer(true)
  expect([target.circle.id, target.moduleId]).toEqual(['dogs', ''])
})

test('nobody leaves a begun post unasked, nor with a draft that was not written', async () => {
  const { form } = openComposer()
  form.write(['  '])
  expect(back()).toBe(true)

  openComposer().form.write(['hi'])
  expect(back()).toBe(false)
  await answer()
  expect(pages.length).toBe(2)

  back()
  vi.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'))
  await answer(true)
  expect(pages.length).toBe(2)
  back()
  await answer(true)
  expect([pages.length, await isKept()]).toEqual([1, true])
})
