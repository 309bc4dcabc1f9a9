import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import type { MediaItem } from '@/api/records'
import { appEvents } from '@/appEvents'
import { usePostForm } from '@/areas/composer/usePostForm'
import { useTarget } from '@/areas/composer/useTarget'
import { openKeysOf } from '@/composables/draftKeys'
import { storageKey } from '@/config'
import { layers } from '@/platform/layers'
import { back, pages, relaunch, startPages } from '@/platform/pageStack'
import { makeOnPage } from '@/platform/testing'
import * as storage from '@/platform/storage'
import { usePostDraft } from './usePostDraft'

const key = storageKey.postDraft
const openKeys = openKeysOf(key)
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
  await Promise.all([key, ...openKeys].map(storage.remove))
})

function openComposer() {
  const { made, page } = makeOnPage(() => {
    const [form, target, tags] = [usePostForm(), useTarget(), reactive({ topics: [], themes: [] })]
    return { form, target, draft: usePostDraft({ form, target, tags, setText: form.write }) }
  })
  return { ...made, kill: () => page.unmount() }
}

/** Saves a draft, which the next composer can offer to the user. */
async function keep({ images = pictures(0), text = '草稿', circle = '' }) {
  const { form, target, draft } = openComposer()
  form.media.restore('picture', images)
  form.write([text])
  if (circle) Object.assign(target, { circle: { id: circle, circleName: circle }, moduleId: `section of ${circle}` })
  await draft.save()
}
const isKept = () => Boolean(storage.get(key))

test.each([
  { picked: 0, drafted: 9, together: 9, isLeft: false },
  { picked: 2, drafted: 7, together: 9, isLeft: false },
  { picked: 3, drafted: 7, together: 3, isLeft: true },
])('a form with $picked pictures has $together after a draft with $drafted was restored', async ({ picked, drafted, together, isLeft }) => {
  await keep({ images: pictures(drafted) })
  const { form, draft } = openComposer()
  form.media.restore('picture', pictures(picked))
  void draft.offer()
  await settled()
  await answer(true)
  expect(form.media.entries).toHaveLength(together)
  expect(form.contents).toEqual(['草稿'])
  back()
  await answer(false)
  expect(pages).toHaveLength(1)
  expect(isKept()).toBe(isLeft)
})

test('a draft does not replace the circle and the group that the composer was opened for', async () => {
  await keep({ circle: 'cats' })
  const { form, target, draft } = openComposer()
  target.circle = { id: 'dogs', circleName: 'dogs' }
  form.group = { id: 'walks', name: 'walks', userCount: 2 }
  void draft.offer()
  await settled()
  await answer(true)
  expect(target.circle.id).toBe('dogs')
  expect(target.moduleId).toBe('')
  expect(form.group.id).toBe('walks')
})

test('the circle of a draft is restored, but not written into the page address', async () => {
  await keep({ circle: 'cats' })
  const { target, draft } = openComposer()
  void draft.offer()
  await settled()
  await answer(true)
  expect(target.moduleId).toBe('section of cats')
  expect(pages.at(-1)?.query).toEqual({})
})

test('asks before a started post is closed, and stays open if the draft cannot be saved', async () => {
  const { form } = openComposer()
  form.write(['  '])
  expect(back()).toBe(true)

  openComposer().form.write(['hi'])
  expect(back()).toBe(false)
  await answer()
  expect(pages.length).toBe(2)

  back()
  vi.spyOn(storage, 'set').mockResolvedValueOnce(false)
  await answer(true)
  expect(pages.length).toBe(2)
  back()
  await answer(true)
  expect(pages).toHaveLength(1)
  expect(isKept()).toBe(true)
})

test('an empty form or an unfinished upload does not replace the earlier draft', async () => {
  await keep({ text: '草稿' })
  await openComposer().draft.save()
  const { form } = openComposer()
  form.media.restore('picture', pictures(1))
  Object.assign(form.media.entries[0] ?? {}, { finished: false })
  back()
  await answer(true)
  expect(storage.get(key)).toMatchObject({ content: '草稿' })
})

test('a text is offered again after the phone has closed the app, until the user has finished it', async () => {
  await keep({ text: '草稿' })
  const { form, draft, kill } = openComposer()
  void draft.offer()
  await settled()
  // The app goes to the background while the dialog is still open. The draft must stay.
  appEvents.emit('appHide')
  await answer(true)
  form.write(['草稿，还有'])
  appEvents.emit('appHide')
  kill()

  // A user who leaves before the dialog opens, or who declines the draft, is asked again the next time.
  openComposer()
  back()
  void openComposer().draft.offer()
  await settled()
  await answer(false)
  back()
  const next = openComposer()
  void next.draft.offer()
  await settled()
  await answer(true)
  expect(next.form.contents).toEqual(['草稿，还有'])
  next.draft.end()
  appEvents.emit('appHide')

  const last = openComposer()
  await last.draft.offer()
  expect(layers).toHaveLength(0)
  expect(last.form.contents).toEqual([])
})

/** Accepts and publishes each offered draft. Returns the texts in the order of the offers. */
async function takeAll() {
  const texts: unknown[] = []
  while (texts.length < 9) {
    const { form, draft } = openComposer()
    void draft.offer()
    await settled()
    if (!layers.length) return texts
    await answer(true)
    texts.push(form.contents[0])
    draft.end()
  }
  return texts
}

test('texts that were open when the app was closed, and saved drafts, are not replaced by newer texts', async () => {
  await keep({ text: '存好的' })
  for (const [text, reply] of [['第一篇', false], ['第二篇', undefined], ['第三篇', false]] as const) {
    const { form, draft, kill } = openComposer()
    void draft.offer()
    await settled()
    await answer(reply)
    form.write([text])
    if (text === '第三篇') await draft.save()
    else kill()
  }
  // The app is closed again while the dialog is open.
  const { draft, kill } = openComposer()
  void draft.offer()
  await settled()
  kill()
  relaunch('home')
  expect(await takeAll()).toEqual(['第三篇', '第二篇', '第一篇', '存好的'])
})

test('a new draft replaces the declined one, but not one that another window has saved meanwhile', async () => {
  await keep({ text: '不要的' })
  const { form, draft } = openComposer()
  void draft.offer()
  await settled()
  await answer(false)
  // Another window saves a draft.
  await keep({ text: '先存的' })
  form.write(['后存的'])
  await draft.save()
  expect(await takeAll()).toEqual(['后存的', '先存的'])
})

test('a draft saved on the server replaces the declined one, unless that was just recovered after the app was closed', async () => {
  const { form, draft, kill } = openComposer()
  await draft.offer()
  form.write(['没写完的'])
  kill()
  for (const left of [1, 0]) {
    const next = openComposer()
    void next.draft.offer()
    await settled()
    await answer(false)
    next.draft.handOver()
    expect(Number(isKept())).toBe(left)
  }
})

test('a text is offered again after another page has replaced the composer', async () => {
  const { form, draft } = openComposer()
  await draft.offer()
  form.write(['写到一半'])
  relaunch('home')
  expect(await takeAll()).toEqual(['写到一半'])
})

test('the text of this window is offered before that of another one', async () => {
  await Promise.all(['这里的', '那里的'].map((content, place) => storage.set(openKeys[place] ?? '', { content })))
  expect(await takeAll()).toEqual(['这里的', '那里的'])
})

test('a text that is open in another window is neither offered nor overwritten here', async () => {
  await storage.set(openKeys[0], { content: '写到一半' })
  const isTaken = (name: string, _options: object, hold: (lock: object | null) => unknown) => Promise.resolve(hold(name === openKeys[0] ? null : {}))
  vi.stubGlobal('navigator', { locks: { request: isTaken } })
  const { form, draft } = openComposer()
  expect(await draft.offer()).toBe(false)
  vi.unstubAllGlobals()
  form.write(['另一篇'])
  appEvents.emit('appHide')
  expect(openKeys.map((place) => storage.get(place))).toMatchObject([{ content: '写到一半' }, { content: '另一篇' }, undefined])
})
