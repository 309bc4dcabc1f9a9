import { beforeEach, expect, test, vi } from 'vitest'
import { district, regeo } from './address'
import * as article from './article'
import * as attention from './attention'
import * as circle from './circle'
import * as comment from './comment'
import { fetchMyCoupons } from './coupon'
import * as dynamic from './dynamic'
import { getFeedLog } from './feedLog'
import { getByProductIdList } from './goods'
import { fetchGroupInfo } from './group'
import * as notice from './notice'
import * as star from './star'
import * as user from './user'

const server = vi.fn<(url: string, sent: { body: string }) => Promise<Response>>()

beforeEach(() => vi.stubGlobal('fetch', server))

function answer(data: unknown) {
  server.mockReset().mockImplementation(() => Promise.resolve(new Response(JSON.stringify({ retCode: '000000', retDesc: '', data }))))
}

function sent(): unknown {
  return JSON.parse(server.mock.lastCall?.[1].body ?? '')
}

test('invalid JSON in one record does not affect the other records of the list', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  answer(['{"group":"dynamic","dynamicId":"1","praiseCount":"3"}', '{"group', '{"group":"article","articleId":"2"}'])
  expect(await dynamic.cardList()).toEqual([
    { group: 'dynamic', dynamicId: '1', title: '', content: '', praiseCount: 3 },
    { group: 'article', articleId: '2', title: '', content: '', praiseCount: 0 },
  ])
  answer([{ id: '1', ext: '{"id":"c1"}' }, { id: '2', ext: 'oops' }, { id: '3' }])
  expect((await notice.getUserNoticeV2({ type: 2 })).map(({ ext }) => ext)).toEqual([{ id: 'c1' }, {}, {}])
  answer([{ at: '[{"userId":"1","userName":"Amy"}]' }, { at: '[' }, { at: '' }, { at: '12' }])
  expect((await dynamic.getByUserId({ userId: '1' })).map(({ mention }) => mention)).toEqual([[{ userId: '1', userName: 'Amy' }], [], [], []])
  expect(log).toHaveBeenCalledTimes(3)
})

test('reads the mentions in comments and in replies', async () => {
  const reply = { commentId: 'r', at: '[{"userId":"1","userName":"Amy"}]' }
  const read = { ...reply, mention: [{ userId: '1', userName: 'Amy' }], media: [], praiseCount: 0 }
  answer({ records: [{ commentId: 'c', commentReplyRespList: [reply] }, { commentId: 'd', at: '[]' }] })
  expect(await comment.getList({ id: '1', genre: 1 })).toMatchObject([
    { mention: [], media: [], commentReplyRespList: [read] },
    { mention: [], media: [], commentReplyRespList: [] },
  ])
  answer([reply])
  expect(await comment.getReplies({ id: '1', genre: 1, cId: 'c' })).toEqual([read])
})

test('removes fields that are null, except required fields, which get a default value', async () => {
  answer({ dynamicId: '1', title: null, topicList: null, voteInfo: { title: '猫还是狗', options: null } })
  const post = await dynamic.getById('1')
  expect(post).toMatchObject({ content: '', praiseCount: 0, topicList: [], videoList: [], voteInfo: { title: '猫还是狗', options: [] } })
  expect(post).not.toHaveProperty('title')
  answer({ topicList: [null, { topicId: 't' }], voteInfo: null })
  expect(await dynamic.getById('1')).toMatchObject({ topicList: [{ topicId: 't' }] })
  expect(await dynamic.getById('1')).not.toHaveProperty('voteInfo')
  answer({ id: 'g', name: '阳台', brief: null })
  expect(await fetchGroupInfo('g')).toMatchObject({ id: 'g', name: '阳台', brief: '', userCount: 0 })
  answer([{ dynamicId: '1' }, null, 'oops'])
  expect(await dynamic.getBrowseHistory()).toHaveLength(1)
  answer(null)
  expect(await dynamic.getById('1')).toBeUndefined()
})

test('a field such as `type` has the same data type whether the server sends a number or a text', async () => {
  answer({ dynamicId: '1', type: 3, voteInfo: { type: 2 } })
  expect(await dynamic.getById('1')).toMatchObject({ type: '3', voteInfo: { type: '2' } })
  answer([{ dynamicId: '1', type: '3' }])
  expect(await dynamic.relatedList({ topicList: [] })).toMatchObject([{ type: 3 }])
  answer({ id: 'c', noteRule: 2 })
  expect(await circle.getCircleInfo('c')).toMatchObject({ noteRule: '2' })
  answer(2)
  expect(await circle.fetchPostType('c')).toBe('2')
  answer([{ id: 'n', type: '回答', businessType: '1', isRead: 0, createDate: '1700000000', ext: '{"dynInfo":{"type":3}}' }])
  expect(await notice.getUserNoticeV2({ type: 2 })).toMatchObject([{ type: '回答', businessType: 1, isRead: '0', createDate: 1700000000, ext: { dynInfo: { type: '3' } } }])
})

test('a missing list becomes an empty list', async () => {
  answer(null)
  expect(await dynamic.cardList()).toEqual([])
  expect(await dynamic.getListByTopic({ id: '1' })).toEqual([])
  expect(await star.list({})).toEqual([])
  expect(await notice.getSysNotice()).toEqual([])
})

test('rows get an id if the server sends none', async () => {
  answer([{ petId: 'p' }, { petId: 'p' }, { petId: 'p', id: 7 }])
  expect((await getFeedLog({ type: 1, pageNo: 2 })).map(({ id }) => id)).toEqual(['2-0', '2-1', '7'])
  answer([{ name: '小满' }, { userName: '阿晨' }])
  expect((await getByProductIdList('g')).map(({ id, userName }) => id + userName)).toEqual(['1-0小满', '1-1阿晨'])
  expect((await fetchMyCoupons()).map(({ id }) => id)).toEqual(['1-0', '1-1'])
})

test('getUserNotice returns the fields of the item, and the date in milliseconds', async () => {
  answer([{ id: 'n', createDate: 1700000000, ext: '{"id":"c1"}' }])
  expect(await notice.getUserNotice({ type: 3 })).toEqual([{ id: 'c1', createDate: 1700000000000 }])
})

test('converts collected items to feed cards', async () => {
  answer([1, '2', 4, 7].map((businessType) => ({ businessId: 'x', businessType })))
  expect(await star.list({ genre: 1 })).toMatchObject([
    { group: 'dynamic', dynamicId: 'x' },
    { group: 'article', articleId: 'x' },
    { group: 'eatery', id: 'x' },
    { businessId: 'x' },
  ])
})

test('sends only the fields that the server reads, under the names that it uses', async () => {
  answer(null)
  await user.saveUserInfo({ userId: '1', userName: 'Amy', fansCount: 3 })
  expect(sent()).toEqual({ userName: 'Amy' })
  await attention.fetchMyCronies({ gid: 'g' })
  expect(sent()).toEqual({ groupId: 'g', pageNo: 1, pageSize: 10 })
  await dynamic.add({ content: 'hi', groupId: 'g' })
  expect(sent()).toEqual({ content: 'hi', mentionList: [], userGroupId: 'g' })
  await article.remove('1')
  expect(sent()).toEqual({ ids: '1' })
  expect(await comment.addReply({ id: '1', genre: 1, content: 'hi', businessId: 'c', businessType: 3 })).toEqual({})
  expect(sent()).toEqual({ businessId: 'c', businessType: 3, content: 'hi', parentId: '', mentionList: [] })
})

test('while a request is running, other requests with the same lock are refused', async () => {
  answer(null)
  const busy = '正在请求中'
  const [blocked, unblocked, removed] = await Promise.allSettled([attention.addBlack('1'), attention.getBlack('1'), attention.removeBlack('2')])
  expect(blocked.status).toBe('fulfilled')
  expect(unblocked.status).toBe('rejected')
  expect(removed.status).toBe('fulfilled')

  server.mockReset().mockRejectedValueOnce(new Error('no way'))
  const lost = expect(dynamic.add({ content: '' })).rejects.toThrow('no way')
  await expect(dynamic.addDraft({ content: '' })).rejects.toThrow(busy)
  await lost
  answer(null)
  await dynamic.addDraft({ content: '' })
})

test('parallel calls load the regions only once', async () => {
  answer({ result: [{ id: '51', districts: [{ id: '5101' }] }] })
  const [top, below, leaf] = await Promise.all([district(), district('51'), district('5101')])
  expect(top.map(({ id }) => id)).toEqual(['51'])
  expect(below).toEqual([{ id: '5101' }])
  expect(leaf).toEqual([])
  expect(server).toHaveBeenCalledOnce()
})

test('an address in Shanghai gets an empty text as its city, although the map service sends an empty list', async () => {
  const addressComponent = { province: '上海市', city: [], district: '徐汇区', adcode: '310104' }
  server.mockReset().mockResolvedValue(new Response(JSON.stringify({ regeocode: { formatted_address: '上海市徐汇区', addressComponent } })))
  expect(await regeo({ longitude: 121.4, latitude: 31.2 })).toEqual({ formatted_address: '上海市徐汇区', addressComponent: { ...addressComponent, city: '' } })
})
