import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/notices'
import { pages, relaunch, startPages } from '@/platform/pageStack'
import { makeOnPage } from '@/platform/testing'
import { chooseLocation } from '@/utils/device'
import { usePostForm } from './usePostForm'

vi.mock('@/utils/device', async (original) => ({ ...(await original<object>()), chooseLocation: vi.fn() }))

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))
beforeEach(() => {
  setActivePinia(createPinia())
  relaunch('home')
})

const openForm = () => makeOnPage(usePostForm).made

const picture = { mediaUrl: '/full', smallUrl: '/small', width: 3, height: 4 }

test('does not send an unfinished post and says what is missing', async () => {
  const form = openForm()
  const request = vi.fn(() => Promise.resolve({}))
  const attempt = async () => {
    await form.send(request, '发布失败')
    return notice.text
  }
  form.write(['  \n '])
  expect(await attempt()).toBe('发布内容不能为空')
  form.write([{ emoji: '微笑' }])
  expect(await attempt()).toBe('请选择图片或者视频')
  form.media.restore('picture', [picture])
  Object.assign(form.media.entries[0] ?? {}, { finished: false })
  expect(await attempt()).toBe('图片/视频正在上传中')
  expect(request).not.toHaveBeenCalled()
})

test('sends a post once after a double tap, and closes the page only if that succeeds', async () => {
  const form = openForm()
  form.write(['hi'])
  form.media.restore('picture', [picture])
  const request = vi.fn(() => Promise.resolve({}))
  request.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await Promise.all([form.send(request, '发布失败'), form.send(request, '发布失败')])
  expect(request).toHaveBeenCalledTimes(1)
  expect(notice.text).toBe('发布失败')
  expect(form.action.isBusy).toBe(false)
  expect(pages.length, 'open pages').toBe(2)
  await Promise.all([form.send(request, ''), form.send(request, '')])
  expect(request).toHaveBeenCalledTimes(2)
  expect(pages.length, 'open pages').toBe(1)
})

test.each([
  { name: '朝阳公园', shown: '朝阳公园' },
  { name: '当前位置', shown: '北京市朝阳区' },
  { name: '地图位置', shown: '北京市朝阳区' },
])('shows $shown for the place $name, and keeps it if the user cancels another choice', async ({ name, shown }) => {
  const form = openForm()
  vi.mocked(chooseLocation).mockResolvedValueOnce({ name, address: '北京市朝阳区', longitude: 116.4, latitude: 39.9 })
  await form.choosePlace()
  vi.mocked(chooseLocation).mockRejectedValueOnce(new Error('已取消'))
  await form.choosePlace()
  expect(form.place).toEqual({ addr: shown, longitude: 116.4, latitude: 39.9 })
})
