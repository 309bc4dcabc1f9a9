// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import type { CircleModule } from '../src/api/circle.ts'
import type { DynamicInfo } from '../src/api/dynamic.ts'
import type { GroupDetail } from '../src/api/group.ts'
import type { PetInfo } from '../src/api/pet.ts'
import type { QuestionInfo } from '../src/api/questionSquare.ts'
import type { TopicGroup } from '../src/api/topic.ts'
import dynamicInfo from './families/main/dynamicInfo.ts'
import petRecord from './families/main/petRecord.ts'
import { inputOf } from './family.ts'
import { diary } from './records/diary.ts'
import { pets, type Pet } from './records/pets.ts'
import { postsOf } from './records/posts.ts'
import { users, type User } from './records/users.ts'
import { madeBefore } from './repeats.ts'
import { change, table } from './tables.ts'
import { storedRecords, testBackend, testTables } from './testBackend.ts'
import { logIn, post, type Path } from './testing.ts'
import { now } from './times.ts'

const backend = testBackend()
testTables()
afterEach(() => void vi.useRealTimers())

test('a request that is sent again changes nothing and gets the same response', async () => {
  const { call, userInfo } = await logIn(backend, '13800000003')
  const friend = await logIn(backend, '13800000001')
  const [pet] = (await call<{ list: PetInfo[] }>('/petInfo/list')).list
  const [published] = await call<DynamicInfo[]>('/dynamicInfo/getByUserId', { userId: friend.userInfo.userId })
  const [question] = (await call<QuestionInfo[]>('/questionInfo/squareList')).filter(({ userId, myReplyId }) => userId !== userInfo.userId && !myReplyId)
  const [category] = await call<TopicGroup[]>('/topicGroup/selctList')
  const circleId = await call<string>('/circleAdmin/add', { name: '阳台种草', groupId: category?.id })
  const group = await call<GroupDetail>('im/userGroup/create', { name: '阳台' })

  const [picture, mentionList] = [{ mediaUrl: '/a.webp', width: 4, height: 3 }, [friend.userInfo]]
  const about = { businessId: published?.dynamicId, businessType: 1, mentionList }
  const requests: [Path, object][] = [
    ['/dynamicInfo/add', { content: '草发芽了', images: [picture], mentionList, voteInfo: { title: '谁吃？', options: [{ content: '猫' }, { content: '兔子' }] } }],
    ['/articleInfo/add', { title: '猫草', content: '<p>七天发芽</p>', coverImage: picture }],
    ['/commentInfo/add', { ...about, content: '真好看' }],
    ['/commentInfo/addReply', { ...about, content: '真好看', parentId: (await call<{ commentId: string }>('/commentInfo/add', { ...about, content: '好看' })).commentId }],
    ['/petInfo/add', { avatarUrl: '/a.webp', petName: '小草', varietyType: '狸花猫', sex: 1, birthDate: '2020-1-2', homeDate: '2020-03-04', weight: 4030 }],
    ['/petRecord/add', { petId: pet?.petId, type: '随手记', tag: '随手记', recordDate: '2024-03-05 08:30:00', content: '吃草', images: [picture] }],
    ['/circleInfo/add', { circleName: '窗台种花', coverImage: '/a.webp' }],
    ['/circleAdmin/add', { name: '屋顶种菜', coverImage: '/a.webp', groupId: category?.id }],
    ['/questionInfo/add', { title: '猫草多久浇一次水？', bounty: 10, mediaData: [picture] }],
    ['/questionReply/add', { questionId: question?.id, content: '<p>先观察一天</p>' }],
    ['/user/complain', { businessType: 1, businessId: published?.dynamicId, type: '其他', describe: '图不对文' }],
    ['/authInfo/add', { truename: '小满', mobile: '13800000003', authDesc: '种草' }],
    ['/userLogoutLog/apply', {}],
    ['im/userGroup/create', { name: '晒太阳', userList: [] }],
    ['im/userGroupNotice/add', { groupId: group.id, noticeContent: '今晚浇水' }],
    ['im/userFace/add', { imgUrl: '/a.webp', imgWidth: 4, imgHeight: 3 }],
    ['im/userImStar/add', { type: '文字', content: '七天发芽', source: '林夏' }],
    ['mall/userReceiveAddr/add', { userName: '小满', mobile: '13800000003', adcode: '310104', address: '梧桐里1号', isDefault: 1 }],
    ['mall/productGroupKey/addMy', { name: '盆' }],
  ]
  const sendAll = () => Promise.all(requests.map(([path, fields]) => call(path, fields)))

  const answers = await sendAll()
  const kept = storedRecords(backend.folder)
  expect(await sendAll()).toEqual(answers)
  expect(storedRecords(backend.folder)).toEqual(kept)

  const complain = () => post<string>(backend, '/user/complain', { businessType: 1, businessId: published?.dynamicId, type: '其他', describe: '广告' })
  expect((await complain()).data, 'two guests may send the same complaint').not.toBe((await complain()).data)

  // The app computes `sortNo`, so a repeated request can have another `sortNo`. It must still not create a second section.
  const section = (sortNo: number) => call<CircleModule>('/circleModule/add', { id: circleId, name: '发芽', sortNo })
  expect(await section(1)).toEqual(await section(2))
})

const notes = table<{ id: string; userId: string; text: string; options: object[]; reads: number; createDate: number }>('note', ({ id }) => id)

test('recognises a repeated request by its user, content and time', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const note = { userId: 'xiaoman', text: '早', options: [{ id: '2', text: '好' }] }
  const first = { id: '1', ...note, options: [{ id: '1', text: '好' }], reads: 0, createDate: now() }
  const keep = (fields: object) => change(() => notes.put({ ...first, ...fields }))
  const isKnown = (fields: object = {}, seconds?: number) => Boolean(madeBefore(notes.all(), { ...note, ...fields }, seconds))

  keep({ reads: 3 })
  expect(isKnown()).toBe(true)
  expect(isKnown({ userId: 'linxia' })).toBe(false)
  expect(isKnown({ text: '晚' })).toBe(false)
  keep({ text: '早安' })
  expect(isKnown()).toBe(false)
  keep({})
  vi.setSystemTime(Date.now() + 61_000)
  expect(isKnown()).toBe(true)
  expect(isKnown({}, 60)).toBe(false)
  vi.setSystemTime(Date.now() + 600_000)
  expect(isKnown()).toBe(false)
  keep({ createDate: now() })
  change(() => notes.remove('1'))
  expect(isKnown()).toBe(false)
})

test('a diary record that is sent again hours later is stored once', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { petId } = change(() => pets.put({ petId: '1', userId: 'xiaoman' } as Pet))
  const add = (minute: number) => {
    const input = inputOf({ petId, type: '养育', tag: '吃饭', recordDate: `2024-03-05 08:${minute}:00` })
    change(() => petRecord.add({ input, userId: 'xiaoman', token: '', host: '' }))
    return diary.all().length
  }
  add(30)
  vi.setSystemTime(Date.now() + 3 * 3600_000)
  expect(add(30)).toBe(1)
  expect(add(31)).toBe(2)
})

test('a post with a picture that is sent again hours later is published once', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const userId = change(() => users.put({ userId: 'xiaoman' } as User)).userId
  const add = (fields: object) => change(() => dynamicInfo.add({ input: inputOf({ content: '早安', ...fields }), userId, token: '', host: '' }).data.id)
  const picture = { images: [{ mediaUrl: '/a.webp' }] }
  const [withPicture, textOnly] = [add(picture), add({})]
  vi.setSystemTime(Date.now() + 3 * 3600_000)
  expect(add(picture)).toBe(withPicture)
  expect(add({})).not.toBe(textOnly)
  expect(postsOf(userId, userId)).toHaveLength(3)
})
