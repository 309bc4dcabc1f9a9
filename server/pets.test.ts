// @vitest-environment node
import { expect, test } from 'vitest'
import type { DiaryRow } from '../src/api/diary.ts'
import type { PetFeedLog } from '../src/api/feedLog.ts'
import type { PetInfo } from '../src/api/pet.ts'
import type { PetPhoto } from '../src/api/petFeed.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, publish } from './testing.ts'

const backend = testBackend()

test('the diary, the album and the feedings of pets begin with the latest, even within the same minute', async () => {
  const owner = await logIn(backend, '13977770031')
  const { call } = owner
  for (const petName of ['豆包', '油条']) {
    await call('/petInfo/add', { petName, avatarUrl: '/a.jpg', varietyType: '家猫', weight: 4000, birthDate: '2024-01-01', homeDate: '2024-03-01' })
  }
  const [petId = '', otherId = ''] = (await call<{ list: PetInfo[] }>('/petInfo/list')).list.map((pet) => pet.petId)

  const write = (content: string, recordDate: string, scope = 'public') =>
    call('/petRecord/add', { petId, type: '随手记', tag: '随手记', recordDate, content, scope, images: [{ mediaUrl: content }] })
  await write('一', '2024-03-05 08:30:00')
  await publish(owner, { petId, images: [{ mediaUrl: '动态' }] })
  await write('二', '2024-03-05 08:30:00')
  await write('三', '2024-03-04 08:30:00')
  await write('四', '2024-03-05 08:30:00', 'private')
  const diary = await call<DiaryRow[]>('/petRecord/byPetList', { petId })
  expect(diary.map(({ content }) => content)).toEqual(['四', '二', '一', '三'])
  const album = async (pageNo: number, token = '') => (await post<PetPhoto[]>(backend, '/petInfo/photoListV2', { petId, pageNo, pageSize: 3 }, token)).data.map(({ mediaUrl }) => mediaUrl)
  expect([await album(1, owner.token), await album(2, owner.token)]).toEqual([['动态', '四', '二'], ['一', '三']])
  expect([await album(1), await album(2)]).toEqual([['动态', '二', '一'], ['三']])

  for (const id of [petId, otherId, petId]) await call('/petInfo/feedV2', { petId: id })
  for (const type of [1, 2]) {
    const log = await call<PetFeedLog[]>('/petFeedLog/getFeedLog', { type })
    expect(log.map(({ petName }) => petName)).toEqual(['豆包', '油条', '豆包'])
  }
})
