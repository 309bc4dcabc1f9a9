// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { CommentInfo } from '../src/api/comment.ts'
import type { DynamicInfo, FeedCard } from '../src/api/dynamic.ts'
import type { SentMessage } from '../src/api/notice.ts'
import type { SearchResult } from '../src/api/search.ts'
import type { TopicInfo } from '../src/api/topic.ts'
import type { LoginReply } from '../src/api/user.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post } from './testing.ts'

const backend = testBackend()
let reader: string
let writer: string

beforeAll(async () => {
  reader = await newUser('reader')
  writer = await newUser('writer')
})

async function newUser(code: string): Promise<string> {
  return (await post<LoginReply>(backend, '/login/wxAppLogin', { code })).data.token
}

async function publish(content: string): Promise<string> {
  return (await post<{ data: { id: string } }>(backend, '/dynamicInfo/add', { content }, writer)).data.data.id
}

const infoOf = (id: string, token = '') => post<DynamicInfo>(backend, '/dynamicInfo/getByIdInfo', { id }, token)

async function cards(pageNo: number, pageSize: number, token = reader): Promise<FeedCard[]> {
  const { data: texts } = await post<string[]>(backend, '/dynamicInfo/cardList', { pageNo, pageSize }, token)
  return texts.map((text) => JSON.parse(text) as FeedCard)
}

async function allFrom(pageNo: number, pageSize: number): Promise<string[]> {
  const page = (await cards(pageNo, pageSize)).map(idOf)
  return page.length ? [...page, ...(await allFrom(pageNo + 1, pageSize))] : []
}

const idOf = (card: FeedCard) => (card.group === 'dynamic' ? card.dynamicId : card.articleId)

test('the feed shows each post once, even if others publish and delete meanwhile', async () => {
  const doomed = await publish('马上就删')
  const all = await allFrom(1, 100)
  expect(all.length).toBeGreaterThan(300)

  const first = (await cards(1, 10)).map(idOf)
  await publish('刚刚发生')
  await post(backend, '/dynamicInfo/delete', { id: doomed }, writer)
  const second = (await cards(2, 10)).map(idOf)
  await publish('又来一条')
  expect([...first, ...second, ...(await allFrom(3, 10))]).toEqual(all)
  expect((await cards(2, 10)).map(idOf)).toEqual(second)

  const [latest] = await cards(1, 10)
  expect(latest).toMatchObject({ group: 'dynamic', content: '又来一条' })
  expect((await infoOf(doomed)).retDesc).toBe('该动态已被删除')
})

test('liking or collecting a post twice counts once and sends one notice', async () => {
  const id = await publish('第一次洗澡')
  const like = (operationType: number) => post(backend, '/praiseLog/add', { businessId: id, businessType: 1, operationType }, reader)
  await like(1)
  await like(1)
  expect((await infoOf(id, reader)).data).toMatchObject({ praiseCount: 1, isPraise: 1 })
  expect((await infoOf(id, writer)).data).toMatchObject({ praiseCount: 1, isPraise: 0 })
  await like(2)
  await like(1)
  const told = async () => (await post<SentMessage[]>(backend, '/sysMessage/userList', { type: 2 }, writer)).data.map((notice) => notice.content)
  expect(await told()).toEqual(['赞了你'])
  for (const type of [0, 1, 0, 1]) await post(backend, '/userStar/add', { businessId: id, businessType: 1, type }, reader)
  expect(await told()).toEqual(['收藏了你的内容', '赞了你'])
  expect(await post(backend, '/praiseLog/add', { businessId: 'nothing', businessType: 1, operationType: 1 }, reader)).toMatchObject({ retCode: '100001' })
})

test('a search finds a post by its text, topic and author, but not by its markup', async () => {
  const { data: [topic] } = await post<TopicInfo[]>(backend, '/topicInfo/alllist')
  const { data: { data: { id } } } = await post<{ data: { id: string } }>(backend, '/dynamicInfo/add', { content: '<u>小橘</u>在Balcony', topic: [topic?.topicId] }, writer)
  const { userName } = (await infoOf(id)).data
  const finds = async (content = '') => (await post<SearchResult>(backend, '/homeHot/searchV3', { content })).data.dynamicList?.some((found) => found.dynamicId === id)
  for (const word of ['小橘在balcony', topic?.topicName, userName]) expect(await finds(word), word).toBe(true)
  for (const word of ['<u>', '从没写过']) expect(await finds(word), word).toBe(false)
})

test('only the author can change or delete a post', async () => {
  const id = await publish('这是我的')
  for (const path of ['/dynamicInfo/update', '/dynamicInfo/delete'] as const) {
    expect(await post(backend, path, { dynamicId: id, id, content: '现在是我的' }, reader)).toMatchObject({ retDesc: '只能修改自己的动态' })
  }
  expect((await infoOf(id)).data.content).toBe('这是我的')
  await post(backend, '/dynamicInfo/update', { dynamicId: id, content: '改好了' }, writer)
  expect((await infoOf(id)).data.content).toBe('改好了')
})

test('some circles accept posts only from members', async () => {
  const circles = (await post<{ id: string; circleName: string }[]>(backend, '/circleInfo/listAll', {})).data
  const publishIn = (name: string) =>
    post(backend, '/dynamicInfo/add', { content: '大家好', circleId: circles.find(({ circleName }) => circleName === name)?.id }, writer)
  expect(await publishIn('训犬小课堂')).toMatchObject({ retDesc: '加入圈子后才能发布' })
  expect(await publishIn('遛狗打卡')).toMatchObject({ retCode: '000000' })
})

test('a post under review is listed only for its author', async () => {
  const author = await logIn(backend, '13800000001')
  const list = async (token: string) => (await post<DynamicInfo[]>(backend, '/dynamicInfo/getByUserId', { userId: author.userInfo.userId, pageSize: 100 }, token)).data
  const waiting = (await list(author.token)).filter((row) => row.isCheck !== '1')

  expect(waiting).toHaveLength(1)
  const id = waiting[0]?.dynamicId ?? ''
  expect((await list(reader)).map((row) => row.dynamicId)).not.toContain(id)
  expect((await infoOf(id, reader)).data.isCheck).toBe('2')
  expect((await cards(1, 100)).map(idOf)).not.toContain(id)
})

test('a user has one vote, which is kept when the poll is edited', async () => {
  const poll = { type: '1', title: '去哪儿？', options: ['海边', '草原', '家里'].map((content) => ({ content })) }
  const id = (await post<{ data: { id: string } }>(backend, '/dynamicInfo/add', { content: '周末', voteInfo: poll }, writer)).data.data.id
  const pollFor = async (token: string) => (await infoOf(id, token)).data.voteInfo
  const options = (await pollFor(reader))?.options ?? []
  const vote = async (place: number) => (await post(backend, '/dynamicVote/vote', { dynamicId: id, optionId: options[place]?.id }, reader)).data
  expect(await vote(1)).toBe(true)
  expect(await vote(0)).toBe(false)
  expect(await vote(1), 'the same vote sent again').toBe(true)

  const changed = options.map((option, place) => ({ ...option, content: `${option.content}${place}` }))
  await post(backend, '/dynamicInfo/update', { dynamicId: id, content: '周末', voteInfo: { ...poll, options: changed, operationType: 2 } }, writer)
  expect(await pollFor(reader)).toMatchObject({ totalCount: 1, userVoteId: options[1]?.id, options: [{ count: 0 }, { content: '草原1', count: 1 }, { count: 0 }] })
  expect(await pollFor(writer)).toMatchObject({ totalCount: 1, userVoteId: '' })
})

test('replies are listed below their comment, send a notice, and are deleted with the comment', async () => {
  const id = await publish('新朋友')
  const comment = async (content: string, token: string, place: object) =>
    (await post<CommentInfo>(backend, `/commentInfo/${'parentId' in place ? 'addReply' : 'add'}`, { content, ...place }, token)).data.commentId
  const about = { businessId: id, businessType: 1 }
  const question = await comment('它几岁？', reader, about)
  const answer = await comment('两岁', writer, { ...about, parentId: question })
  // The notices page sends a reply to a reply in this form: `businessId` is the id of the comment, not of the post.
  const thanks = await comment('谢谢', reader, { businessId: question, businessType: 3, parentId: answer })

  const comments = async () => (await post<{ records: CommentInfo[] }>(backend, '/commentInfo/list', about)).data.records
  expect(await comments()).toMatchObject([{ commentId: question, replyCount: 2, commentReplyRespList: [{ commentId: answer }, { commentId: thanks, parentId: answer }] }])
  const { data: told } = await post<SentMessage[]>(backend, '/sysMessage/userListV2', { type: 3 }, writer)
  expect(told).toMatchObject([{ content: '谢谢', businessType: '3', businessId: question }, { content: '它几岁？', businessId: id }])

  expect((await post(backend, '/commentInfo/delete', { ids: question }, writer)).retDesc).toBe('只能删除自己的评论')
  await post(backend, '/commentInfo/delete', { ids: question }, reader)
  expect(await comments()).toEqual([])
  expect((await infoOf(id)).data.commentCount).toBe(0)
})

test('a deleted post stays in collections without its text', async () => {
  const id = await publish('收藏我')
  const star = (type: 0 | 1) => post(backend, '/userStar/add', { businessId: id, businessType: 1, type }, reader)
  await star(0)
  await post(backend, '/dynamicInfo/delete', { id }, writer)
  const collection = () => post(backend, '/userStar/list', { businessType: 1 }, reader)
  expect((await collection()).data).toMatchObject([{ businessId: id, isDelete: 1, content: '' }])
  expect((await star(0)).retDesc).toBe('内容不存在、已被删除或未通过审核')
  await star(1)
  expect((await collection()).data).toEqual([])
})

test('a notice no longer quotes a deleted post or comment', async () => {
  const friend = await logIn(backend, '13800000007')
  const { userId, userName } = friend.userInfo
  const id = await publish('晚上就删')
  const comment = { businessId: id, businessType: 1, content: `<u>${userName}</u> 快看`, mentionList: [{ userId, userName }] }
  const { commentId } = (await post<CommentInfo>(backend, '/commentInfo/add', comment, reader)).data
  const told = async (type = 4) => (await friend.call<SentMessage[]>('/sysMessage/userListV2', { type }))[0]
  expect(await told()).toMatchObject({ coverText: '晚上就删', content: comment.content, ext: expect.stringContaining(commentId) as string })
  await post(backend, '/commentInfo/delete', { ids: commentId }, reader)
  expect(await told()).toMatchObject({ coverText: '晚上就删', content: '', ext: expect.not.stringContaining(commentId) as string })

  const thread = (await post<CommentInfo>(backend, '/commentInfo/add', { ...comment, content: '真的要删吗' }, reader)).data
  const { commentId: parentId } = await friend.call<CommentInfo>('/commentInfo/addReply', { parentId: thread.commentId, content: '别删' })
  const reply = (await post<CommentInfo>(backend, '/commentInfo/addReply', { parentId, content: '好吧' }, reader)).data
  await post(backend, '/commentInfo/delete', { ids: reply.commentId }, reader)
  expect(await told(3), 'the comment of the receiver stays').toMatchObject({ coverText: '别删', content: '' })
  await post(backend, '/dynamicInfo/delete', { id }, writer)
  for (const type of [3, 4]) expect(await told(type)).toMatchObject({ coverText: '', content: '' })
})

test('a notice shows the present text and picture of a changed post', async () => {
  const friend = await logIn(backend, '13800000008')
  const named = { mentionList: [friend.userInfo] }
  const { id } = (await post<{ data: { id: string } }>(backend, '/dynamicInfo/add', { ...named, content: '电话写错了', images: [{ mediaUrl: '/old.webp' }] }, writer)).data.data
  await post(backend, '/dynamicInfo/update', { ...named, dynamicId: id, content: '电话删了' }, writer)
  const [told] = await friend.call<SentMessage[]>('/sysMessage/userListV2', { type: 4 })
  expect(told).toMatchObject({ businessId: id, content: '电话删了', coverText: '电话删了', coverImage: '' })
})

test('a deleted post hides its comments and their replies', async () => {
  const id = await publish('明早就删')
  const comment = { businessId: id, businessType: 1, content: '在哪里拍的' }
  const { commentId } = (await post<CommentInfo>(backend, '/commentInfo/add', comment, reader)).data
  await post(backend, '/commentInfo/addReply', { ...comment, commentId, parentId: commentId, content: '自家阳台' }, writer)
  const calls = ['list', 'listNoLimit', 'getByCommentId', 'getByCommentReplyList', 'getByCommentReplyListOffset']
  const read = () => Promise.all(calls.map(async (call) => JSON.stringify(await post(backend, `/commentInfo/${call}`, { ...comment, commentId }, reader))))
  for (const text of await read()) expect(text).toContain('自家阳台')
  await post(backend, '/dynamicInfo/delete', { id }, writer)
  for (const text of await read()) expect(text).not.toContain('自家阳台')
})

test('a mentioned user gets a notice, and a blocked user cannot contact the author', async () => {
  const id = await publish('今天有点累')
  const place = { businessId: id, businessType: 1 }
  const [blocked, friend] = [await logIn(backend, '13800000005'), await logIn(backend, '13800000006')]
  const named = { userId: friend.userInfo.userId, userName: friend.userInfo.userName }
  await post(backend, '/commentInfo/add', { ...place, content: `<u>${named.userName}</u> 来看`, mentionList: [named] }, reader)
  const told = await friend.call<SentMessage[]>('/sysMessage/userListV2', { type: 4 })
  expect(told[0]).toMatchObject({ businessId: id, coverText: '今天有点累' })

  const { userId } = (await infoOf(id)).data
  const unread = async () => (await post(backend, '/sysMessage/userUnreadCount', {}, writer)).data
  const before = await unread()
  await post(backend, '/userBlacklist/add', { toUserId: blocked.userInfo.userId }, writer)
  const tries = [
    blocked.request('/attentionInfo/add', { toUserId: userId }),
    blocked.request('/commentInfo/add', { ...place, content: '为什么' }),
    blocked.request('/userStar/add', { ...place, type: 0 }),
  ]
  expect((await Promise.all(tries)).map(({ retDesc }) => retDesc)).toEqual(tries.map(() => '操作失败,请稍后尝试'))
  expect(await blocked.request('/praiseLog/add', { ...place, operationType: 1 })).toMatchObject({ retCode: '000000' })
  expect(await unread()).toEqual(before)
})
