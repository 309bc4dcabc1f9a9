// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { SentMessage } from '../src/api/notice.ts'
import type { QuestionInfo, QuestionReply, ReplyExcerpt, SimilarQuestion } from '../src/api/questionSquare.ts'
import type { UserInfo } from '../src/api/user.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, tryAs, type Path, type Person } from './testing.ts'

const backend = testBackend()
let asker: Person
let helper: Person
let reader: Person

beforeAll(async () => {
  asker = await logIn(backend, '13800000001')
  helper = await logIn(backend, '13800000002')
  reader = await logIn(backend, '13800000003')
})

const request = (title: string, bounty = 0) => asker.request<string>('/questionInfo/add', { title, content: '', bounty, type: bounty ? '付积分' : '', mediaData: [] })
const answer = (who: Person, questionId: string, content = '<p>先观察一天，再决定。</p>') => who.request<string>('/questionReply/add', { questionId, content })
const infoOf = async (id: string, { token } = reader) => (await post<QuestionInfo>(backend, '/questionInfo/detail', { id }, token)).data

function cansOf(...people: Person[]): Promise<number[]> {
  return Promise.all(people.map(async ({ call }) => (await call<{ userInfo: UserInfo }>('/user/getUserInfo')).userInfo.canNumber))
}

test('a bounty is charged once and paid once to the author of the adopted answer', async () => {
  const [own = 0, others = 0] = await cansOf(asker, helper)
  const { data: id } = await request('狗狗为什么追自己的尾巴？', 50)
  expect((await request('狗狗为什么追自己的尾巴？', 50)).data).toBe(id)
  expect((await request('狗狗为什么追自己的尾巴？')).data).not.toBe(id)
  await asker.request('/questionInfo/raise', { id, bounty: 20 })
  expect(await cansOf(asker, helper)).toEqual([own - 70, others])

  const { data: first } = await answer(helper, id)
  expect((await answer(helper, id)).data).toBe(first)
  const { data: second } = await answer(reader, id)
  for (const answerId of [first, first]) expect(await asker.request('/questionInfo/adopt', { id: answerId })).toMatchObject({ retCode: '000000' })
  expect(await asker.request('/questionInfo/adopt', { id: second })).toMatchObject({ retDesc: '该问题已采纳回答' })
  expect(await asker.request('/questionInfo/raise', { id, bounty: 10 })).toMatchObject({ retDesc: '该问题已采纳回答' })
  await helper.request('/questionReply/del', { id: first })
  expect(await infoOf(id)).toMatchObject({ replyId: '', bounty: 0 })
  expect(await asker.request('/questionInfo/adopt', { id: second })).toMatchObject({ retCode: '000000' })
  await asker.request('/questionInfo/del', { id })
  expect(await cansOf(asker, helper)).toEqual([own - 70, others + 70])
})

test('a question counts each reader once', async () => {
  const { data: id } = await request('狗狗会数数吗？')
  for (const who of [reader, reader, asker, helper]) await infoOf(id, who)
  expect(await infoOf(id)).toMatchObject({ viewCount: 2 })
})

test('a bounty must be valid and affordable, and is returned when the question is deleted', async () => {
  const [own = 0] = await cansOf(asker)
  const { data: id } = await request('猫为什么喜欢推杯子？', own)
  const replies = await Promise.all([
    ...[1, -1, 0.5].map((bounty) => asker.request('/questionInfo/raise', { id, bounty })),
    ...[1, -1].map((bounty) => request('猫为什么喜欢纸箱？', bounty)),
  ])
  expect(replies.map(({ retDesc }) => retDesc)).toEqual(['积分不足', '积分值有误', '积分值有误', '积分不足', '积分值有误'])
  expect(await cansOf(asker)).toEqual([0])
  await asker.request('/questionInfo/del', { id })
  expect(await cansOf(asker)).toEqual([own])
})

test('the asker manages the question, and the author of an answer manages the answer', async () => {
  const { data: id } = await request('兔子可以吃香菜吗？')
  const { data: answerId } = await answer(helper, id)
  const people = { helper: helper.token, asker: asker.token, reader: reader.token, guest: '' }
  const refused = (text: string) => ({ guest: '登录已失效，请重新登录', reader: text, helper: text, asker: text })
  const tryAll = async (path: Path, fields: object) => tryAs(people, (token) => post(backend, path, { title: '兔子可以吃西瓜吗？', content: '<p>可以吃一点</p>', ...fields }, token))

  expect(await tryAll('/questionInfo/update', { id })).toEqual({ ...refused('只能管理自己的问题'), asker: 'ok' })
  expect(await tryAll('/questionReply/update', { id: answerId })).toEqual({ ...refused('只能修改自己的回答'), helper: 'ok' })
  expect(await tryAll('/questionReply/add', { questionId: id })).toEqual({ ...refused('不能回答自己的问题'), helper: 'ok', reader: 'ok' })
  expect(await tryAll('/questionInfo/adopt', { id: answerId })).toEqual({ ...refused('只能管理自己的问题'), asker: 'ok' })
  expect((await helper.request('/questionReply/update', { id: answerId, content: '<p>改了</p>' })).retDesc).toBe('该问题已采纳回答')
  expect(await tryAll('/questionReply/del', { id: answerId })).toEqual({ ...refused('只能修改自己的回答'), helper: 'ok' })
  expect(await infoOf(id, helper)).toMatchObject({ title: '兔子可以吃西瓜吗？', replyCount: 1, replyId: '', myReplyId: '' })
})

test('a new answer sends a notice and is listed with its text, pictures and likes', async () => {
  const { data: id } = await request('仓鼠冬天会冬眠吗？')
  const content = '<p>不会&nbsp;&lt;真正&gt;冬眠。</p><p><img alt="" src="http://host/a.webp"></p><p>保持二十度以上。</p>'
  const { data: answerId } = await answer(helper, id, content)
  const [notice] = await asker.call<SentMessage[]>('/sysMessage/userListV2', { type: '3,4,5,回答' })
  expect(notice).toMatchObject({ type: '回答', businessType: '问答', businessId: id, content: '不会 <真正>冬眠。 保持二十度以上。', coverText: '仓鼠冬天会冬眠吗？' })

  await reader.request('/praiseLog/add', { businessId: answerId, businessType: '回答', operationType: 1 })
  await reader.request('/commentInfo/add', { businessId: answerId, businessType: '回答', content: '学到了' })
  const [row] = await reader.call<(ReplyExcerpt & { mediaData: string })[]>('/questionReply/replyList', { id })
  expect(row).toMatchObject({ id: answerId, summary: notice?.content, mediaData: '["http://host/a.webp"]', praiseCount: 1, isPraise: 1, commentCount: 1 })
  expect(await helper.call<QuestionReply>('/questionReply/detail', { id: answerId })).toMatchObject({ content, questionId: id, isPraise: 0 })
})

test('each column lists all its questions, and similar questions are found', async () => {
  const column = (name: string) => reader.call<QuestionInfo[]>('/questionInfo/squareList', { column: name, pageSize: 100 })
  const [all, daily, newest, rewarded] = await Promise.all(['广场', '每日', '最新', '高悬赏'].map(column))
  expect(new Set(daily?.map(({ id }) => id))).toEqual(new Set(newest?.map(({ id }) => id)))
  expect(all).toHaveLength(newest?.length ?? 0)
  const bounties = rewarded?.map(({ bounty }) => bounty) ?? []
  expect(bounties.length).toBeGreaterThan(1)
  expect(bounties).toEqual(bounties.toSorted((one, other) => other - one))
  expect(rewarded?.filter(({ bounty, replyId }) => !bounty || replyId)).toEqual([])

  const found = await reader.call<SimilarQuestion[]>('/questionInfo/esSimilar', { keyword: '猫躲在沙发' })
  expect(found[0]?.highlightTitle).toBe('刚到家的<em>猫躲在沙发</em>底下，要去抱它吗？')
  expect(found.length).toBeLessThanOrEqual(5)
  expect(await reader.call<SimilarQuestion[]>('/questionInfo/esSimilar', { keyword: '，？' })).toEqual([])
})
