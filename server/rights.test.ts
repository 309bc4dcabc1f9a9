// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { ArticleInfo } from '../src/api/article.ts'
import type { BlackRecord } from '../src/api/attention.ts'
import type { CommentInfo } from '../src/api/comment.ts'
import type { UserGroup } from '../src/api/group.ts'
import type { DiaryRow } from '../src/api/diary.ts'
import type { SentMessage } from '../src/api/notice.ts'
import type { PetInfo } from '../src/api/pet.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, tryAs, type Path } from './testing.ts'

const backend = testBackend()
let people = { owner: '', stranger: '', guest: '' }
let [ownerId, strangerId] = ['', '']

beforeAll(async () => {
  const [owner, stranger] = [await logIn(backend, '13800000001'), await logIn(backend, '13000000000')]
  people = { owner: owner.token, stranger: stranger.token, guest: '' }
  ;[ownerId, strangerId] = [owner.userInfo.userId, stranger.userInfo.userId]
})

/** Sends a request and returns the data of the response. The owner sends the request, unless another `token` is given. */
const call = async <Data>(path: Path, fields: object = {}, token = people.owner) => (await post<Data>(backend, path, fields, token)).data

const content = '今天洗了澡'
const newPost = async () => (await call<{ data: { id: string } }>('/dynamicInfo/add', { content })).data.id

async function newArticle() {
  await call('/articleInfo/add', { title: '洗澡', content, coverImage: {} })
  const [latest] = await call<ArticleInfo[]>('/articleInfo/userList', { userId: ownerId })
  return latest?.articleId
}

async function newComment() {
  const comment = await call<CommentInfo>('/commentInfo/add', { businessId: await newPost(), businessType: 1, content })
  return comment.commentId
}

async function newNotice() {
  await call('/praiseLog/add', { businessId: await newPost(), businessType: 1 }, people.stranger)
  const [latest] = await call<SentMessage[]>('/sysMessage/userList', { type: 2 })
  return latest?.id
}

async function newBlock() {
  await call('/userBlacklist/add', { toUserId: strangerId })
  return (await call<BlackRecord>('/userBlacklist/get', { toUserId: strangerId })).id
}

const pet = { avatarUrl: '/a.webp', petName: '小林', petType: 1, varietyType: '狸花猫', sex: 1, birthDate: '2020-1-2', homeDate: '2020-03-04', weight: 4030 }
const ownPet = async () => (await call<{ list: PetInfo[] }>('/petInfo/list')).list.at(-1)
const newPet = async () => (await call('/petInfo/add', pet), ownPet())
const record = { type: '随手记', tag: '随手记', recordDate: '2024-03-05 08:30:00', content, scope: 'private' }

async function newRecord() {
  const petId = (await ownPet())?.petId
  await call('/petRecord/add', { ...record, petId, recordDate: '2099-03-05 08:30:00' })
  const [latest] = await call<DiaryRow[]>('/petRecord/byPetList', { petId })
  return { ...record, id: latest?.id, petId }
}

/** The expected result for a stranger, if every logged-in user may send the request. */
const everybody = 'ok'

test.each<[Path, () => object | Promise<object>, string]>([
  ['/dynamicInfo/update', async () => ({ dynamicId: await newPost(), content }), '只能修改自己的动态'],
  ['/dynamicInfo/delete', async () => ({ id: await newPost() }), '只能修改自己的动态'],
  ['/articleInfo/getByIdInfo', async () => ({ id: await newArticle() }), '只能修改自己的文章'],
  ['/articleInfo/update', async () => ({ articleId: await newArticle(), title: '洗澡', content }), '只能修改自己的文章'],
  ['/articleInfo/delete', async () => ({ ids: [await newArticle()] }), '只能修改自己的文章'],
  ['/commentInfo/delete', async () => ({ ids: await newComment() }), '只能删除自己的评论'],
  ['/attentionInfo/deleteV2', async () => ({ id: await call('/attentionInfo/add', { toUserId: strangerId }) }), '只能取消自己的关注'],
  ['/userBlacklist/delete', async () => ({ id: await newBlock() }), '只能修改自己的黑名单'],
  ['/sysMessage/updateReadStatusV2', async () => ({ id: await newNotice() }), '只能查看自己的消息'],
  ['/dynamicInfo/add', async () => ({ content, petId: (await call<{ list: PetInfo[] }>('/petInfo/list')).list[0]?.petId }), '只能选择自己的宠物'],
  ['/dynamicInfo/add', async () => ({ content, userGroupId: (await call<UserGroup[]>('im/userGroup/myList'))[0]?.id }), '只能关联自己加入的群聊'],
  ['/petInfo/update', async () => ({ ...pet, petId: (await newPet())?.petId }), '只能修改自己的宠物'],
  ['/petInfo/delete', async () => ({ id: (await newPet())?.petId }), '只能修改自己的宠物'],
  ['/petRecord/add', async () => ({ ...record, petId: (await ownPet())?.petId }), '只能记录自己的宠物'],
  ['/petRecord/update', newRecord, '只能修改自己的日记'],
  ['/petRecord/del', newRecord, '只能修改自己的日记'],
  ['/petInfo/feedV2', async () => ({ petId: (await ownPet())?.petId }), everybody],
  ['im/userGroup/myList', () => ({}), everybody],
  ['/commentInfo/add', async () => ({ businessId: await newPost(), businessType: 1, content }), everybody],
  ['/commentInfo/addReply', async () => ({ parentId: await newComment(), content }), everybody],
  ['/praiseLog/add', async () => ({ businessId: await newPost(), businessType: 1 }), everybody],
  ['/userStar/add', async () => ({ businessId: await newPost(), businessType: 1 }), everybody],
  ['/attentionInfo/add', () => ({ toUserId: '10002' }), everybody],
  ['/userBlacklist/add', () => ({ toUserId: '10002' }), everybody],
  ['/userExt/upBgImg', () => ({ bgImg: '' }), everybody],
  ['/dynamicInfo/addDraft', () => ({ content }), everybody],
  ['/topicInfo/add', () => ({ topicName: '洗澡' }), everybody],
  ['/authInfo/add', () => ({ truename: '小林', mobile: '13800000001' }), everybody],
  ['/userLogoutLog/apply', () => ({}), everybody],
])('%s checks the rights of the user', async (path, prepare, stranger) => {
  const fields = await prepare()
  expect(await tryAs(people, (token) => post(backend, path, fields, token))).toEqual({ owner: 'ok', stranger, guest: '登录已失效，请重新登录' })
})

test('a private diary record is visible only to its owner', async () => {
  const { id, petId } = await newRecord()
  for (const [who, isAllowed] of [['owner', true], ['stranger', false], ['guest', false]] as const) {
    const rows = await call<DiaryRow[]>('/petRecord/byPetList', { petId }, people[who])
    expect(rows.some((row) => row.id === id), `${who}: the record is in the list`).toBe(isAllowed)
    expect(Boolean(await call('/petRecord/detail', { id }, people[who])), `${who}: the record can be opened`).toBe(isAllowed)
  }
})
