// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { ArticleInfo } from '../src/api/article.ts'
import type { CircleModule, CircleRow, SentCircle, SentCirclePost } from '../src/api/circle.ts'
import type { CircleUserRel, JoinUserApply } from '../src/api/circleMember.ts'
import type { TopicGroup } from '../src/api/topic.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, tryAs, type Path, type Reply } from './testing.ts'

const backend = testBackend()

const roles = ['owner', 'admin', 'member', 'applicant', 'stranger'] as const
type Role = (typeof roles)[number]
const ids = {} as Record<Role, string>
const tokens = {} as Record<Role, string>
let groupId: string | undefined
const request = <Data>(who: Role, path: Path, fields: object = {}): Promise<Reply<Data>> => post<Data>(backend, path, fields, tokens[who])
const refusalOf = async (who: Role, path: Path, fields: object) => (await request(who, path, fields)).retDesc

beforeAll(async () => {
  for (const [place, role] of roles.entries()) {
    const { token, userInfo } = await logIn(backend, `1330000000${place}`)
    ;[ids[role], tokens[role]] = [userInfo.userId, token]
  }
  groupId = (await request<TopicGroup[]>('owner', '/topicGroup/selctList')).data[0]?.id
})

/** Added to texts to make them unique. Otherwise, the server would return the earlier record with the same text instead of creating a new one. */
let count = 0
/** Creates a circle with an owner, an admin, a member, and an applicant whose request to join is pending. */
async function newCircle(): Promise<string> {
  const { data: id } = await request<string>('owner', '/circleAdmin/add', { name: `晒太阳${++count}`, groupId })
  for (const who of ['admin', 'member'] as const) await request(who, '/circleInfo/join', { id })
  await request('owner', '/circleAdmin/setUserAdmin', { circleId: id, userId: ids.admin })
  await request('owner', '/circleAdmin/updateJoinType', { circleId: id, isJoinAuth: 1, joinMode: 1 })
  await request('applicant', '/circleInfo/join', { id })
  return id
}

const newPost = async (place: object, who: Role = 'stranger') => (await request<{ data: { id: string } }>(who, '/dynamicInfo/add', { content: `天晴了${++count}`, ...place })).data.data.id
async function newArticle(circleId: string) {
  await request('stranger', '/articleInfo/add', { title: '天晴了', content: '都出来', coverImage: {}, circleId })
  return (await request<ArticleInfo[]>('owner', '/articleInfo/getByCircleIdList', { id: circleId })).data[0]?.articleId
}
const newSection = async (id: string) => (await request<CircleModule>('owner', '/circleModule/add', { id, name: `屋顶${++count}`, sortNo: 1 })).data.id
const feed = async (id: string, fields: object = {}) => (await request<SentCirclePost[]>('owner', '/dynamicInfo/getByCircleIdList', { id, ...fields })).data

const refusals = { manager: '只有圈主和管理员可以操作', owner: '只有圈主可以操作' }
const adminsOnly = { owner: 'ok', admin: 'ok', member: refusals.manager, applicant: refusals.manager, stranger: refusals.manager }
const ownerOnly = { owner: 'ok', admin: refusals.owner, member: refusals.owner, applicant: refusals.owner, stranger: refusals.owner }
const everybody = { owner: 'ok', admin: 'ok', member: 'ok', applicant: 'ok', stranger: 'ok' }

test.each<[Path, Record<Role, string>, (circleId: string) => object | Promise<object>]>([
  ['/circleAdmin/update', adminsOnly, (id) => ({ id, brief: '屋顶上暖和' })],
  ['/circleAdmin/updateJoinType', adminsOnly, (circleId) => ({ circleId, isJoinAuth: 0, joinMode: 1 })],
  ['/circleAdmin/upNoteRule', adminsOnly, (circleId) => ({ circleId, state: '1' })],
  ['/circleAdmin/uoTop', adminsOnly, async (circleId) => ({ circleId, bizId: await newPost({ circleId }), status: 1 })],
  ['/circleAdmin/reject', { ...adminsOnly, owner: '该帖子已不在圈子中' }, async (circleId) => ({ circleId, bizId: await newPost({ circleId }), message: '与本圈无关' })],
  ['/circleAdmin/joinUserApplyList', adminsOnly, (circleId) => ({ circleId })],
  ['/circleAdmin/joinUserApplyCount', adminsOnly, (circleId) => ({ circleId })],
  ['/circleAdmin/allowUserJoin', { ...adminsOnly, owner: '该申请已处理' }, (circleId) => ({ circleId, userId: ids.applicant })],
  ['/circleAdmin/rejectUserJoin', { ...adminsOnly, owner: '该申请已处理' }, (circleId) => ({ circleId, userId: ids.applicant, reason: '' })],
  ['/circleAdmin/delUser', { ...adminsOnly, owner: '该用户已不在圈子中' }, (circleId) => ({ circleId, userId: ids.member })],
  ['/circleAdmin/cancelUserBlock', adminsOnly, (circleId) => ({ circleId, userId: ids.member })],
  ['/circleAdmin/setUserAdmin', ownerOnly, (circleId) => ({ circleId, userId: ids.member })],
  ['/circleAdmin/cancelUserAdmin', ownerOnly, (circleId) => ({ circleId, userId: ids.admin })],
  ['/circleModule/add', adminsOnly, (id) => ({ id, name: '窗台', sortNo: 1 })],
  ['/circleModule/upSort', adminsOnly, (circleId) => ({ circleId, moduleList: [] })],
  ['/circleModule/delete', { ...adminsOnly, owner: '该版块已删除' }, async (circleId) => ({ circleId, moduleId: await newSection(circleId) })],
  ['/dynamicInfo/delete', { owner: '该动态已被删除', admin: 'ok', member: '只能修改自己的动态', applicant: '只能修改自己的动态', stranger: '只能修改自己的动态' }, async (circleId) => ({ id: await newPost({ circleId }, 'owner') })],
  ['/articleInfo/delete', { owner: '该文章已被删除', admin: '该文章已被删除', member: '该文章已被删除', applicant: '该文章已被删除', stranger: 'ok' }, async (circleId) => ({ ids: [await newArticle(circleId)] })],
  ['/circleInfo/join', { ...everybody, applicant: '您已提交申请，待管理员审核' }, (id) => ({ id })],
  ['/circleInfo/cancelJoin', { ...everybody, owner: '圈主不能退出圈子' }, (id) => ({ id })],
])('%s checks the role of the user', async (path, expected, fieldsOf) => {
  const { owner, admin, member, applicant, stranger } = tokens
  const fields = await fieldsOf(await newCircle())
  expect(await tryAs({ owner, admin, member, applicant, stranger }, (token) => post(backend, path, fields, token))).toEqual(expected)
})

test('an admin can delete and hide posts only in their own circle', async () => {
  const [id, other] = [await newCircle(), await newCircle()]
  await request('owner', '/circleAdmin/cancelUserAdmin', { circleId: other, userId: ids.admin })
  const elsewhere = await newPost({ circleId: other })
  await request('owner', '/circleAdmin/upNoteRule', { circleId: id, state: '1' })
  // Names the circle as a theme, but its author may not post there.
  const themed = await newPost({ circles: [id] })
  for (const postId of [elsewhere, themed]) expect(await refusalOf('admin', '/dynamicInfo/delete', { id: postId })).toBe('只能修改自己的动态')
  expect(await refusalOf('admin', '/circleAdmin/reject', { circleId: id, bizId: elsewhere, message: '' })).toBe('该帖子已不在圈子中')
  expect(await refusalOf('admin', '/articleInfo/delete', { ids: await newArticle(id) })).toBe('')
  expect(await refusalOf('admin', '/circleAdmin/delUser', { circleId: id, userId: ids.owner })).toBe('不能移除圈主和管理员')
})

test('the feed of a circle has the requested order, with pinned posts first', async () => {
  const id = await newCircle()
  const moduleId = await newSection(id)
  const [old, themed, latest, hidden] = [await newPost({ circleId: id, moduleId }), await newPost({ circles: [id] }), await newPost({ circleId: id }), await newPost({ circleId: id })]
  await request('owner', '/circleAdmin/reject', { circleId: id, bizId: hidden, message: '其他原因' })
  await request('owner', '/praiseLog/add', { businessId: themed, businessType: 1, operationType: 1 })
  const order = async (fields?: object) => (await feed(id, fields)).map(({ dynamicId }) => dynamicId)
  for (const sort of ['', 2, 't1.create_date; drop']) expect((await order({ sort }))[0]).toBe(themed)
  for (const sort of ['t1.create_date', 1]) expect(new Set(await order({ sort }))).toEqual(new Set([latest, themed, old]))
  expect(await order({ moduleId })).toEqual([old])

  await request('owner', '/circleAdmin/uoTop', { circleId: id, bizId: old, status: 1 })
  expect((await feed(id)).map(({ isTop }) => isTop)).toEqual([1, 0, 0])
  expect((await order())[0]).toBe(old)
  expect((await request<SentCircle>('stranger', '/circleInfo/detail', { id })).data).toMatchObject({ citeCount: 3, joinCount: 3, isJoin: '0', isJoinAuth: '1' })
  await request('owner', '/circleAdmin/upNoteRule', { circleId: id, state: '1' })
  expect(await order(), 'a non-member cannot post here by choosing the circle as a theme').not.toContain(themed)
})

test('a new post is listed above popular posts that are hours old', async () => {
  const circles = (await request<CircleRow[]>('stranger', '/circleInfo/list', { pageSize: 100 })).data
  const id = circles.find(({ circleName }) => circleName === '小小宠物家')?.id ?? ''
  const latest = await newPost({ circleId: id })
  const posts = await feed(id)
  // The demo data can contain a popular post that is only minutes old and is listed first. So the test only compares the new post with
  // posts that are older than two hours.
  const hoursOld = posts.findIndex(({ createDate }) => Date.parse(createDate) < Date.now() - 7_200_000)
  expect(hoursOld).toBeGreaterThan(0)
  expect(posts.slice(0, hoursOld).map(({ dynamicId }) => dynamicId)).toContain(latest)
})

test('a user can ask to join a circle again after a rejection', async () => {
  const [id, publicId] = [await newCircle(), await newCircle()]
  const states = async (fields: object) => (await request<JoinUserApply[]>('admin', '/circleAdmin/joinUserApplyList', fields)).data.map(({ status }) => status)
  await request('admin', '/circleAdmin/rejectUserJoin', { circleId: id, userId: ids.applicant, reason: '' })
  expect(await states({ circleId: id })).toEqual([2])
  expect(await states({ circleId: id, status: 0 })).toEqual([])
  expect(await refusalOf('applicant', '/circleInfo/join', { id })).toBe('')
  expect(await states({ circleId: id })).toEqual([0])
  await request('owner', '/circleAdmin/updateJoinType', { circleId: publicId, isJoinAuth: 0, joinMode: 1 })
  await request('applicant', '/circleInfo/join', { id: publicId })
  expect(await states({ circleId: publicId })).toEqual([1])

  const { data: people } = await request<CircleUserRel[]>('stranger', '/circleUserRel/list', { id: publicId, vests: '管理员,圈主' })
  expect(people.map(({ userId }) => userId)).toEqual([ids.owner, ids.admin])
})

test('sections keep their saved order, and circle names are unique', async () => {
  const id = await newCircle()
  const sections = [await newSection(id), await newSection(id), await newSection(id)]
  const saved = [2, 0, 1].map((place) => sections[place])
  await request('owner', '/circleModule/upSort', { circleId: id, moduleList: saved })
  expect((await request<CircleModule[]>('owner', '/circleModule/byCircleList', { id })).data.map((section) => section.id)).toEqual(saved)

  const [known] = (await request<CircleRow[]>('owner', '/circleInfo/list')).data
  expect(await request('owner', '/circleAdmin/add', { name: known?.circleName, groupId })).toMatchObject({ retCode: '300001' })
})
