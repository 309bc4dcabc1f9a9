import { beforeEach, expect, it, vi } from 'vitest'
import { add, addReply, getList, getReplies, remove, type CommentInfo, type CommentReply } from '@/api/comment'
import { praise } from '@/api/praise'
import type { CommentDraft } from '@/components/CommentForm.vue'
import { objectionTo } from '@/composables/useCommentForm'
import { chooseAction } from '@/platform/dialogs'
import { notice } from '@/platform/notices'
import { openLogin } from '@/utils/openLogin'
import { useThread, type Thread, type ThreadComment } from './useThread'

vi.mock('@/api/comment', { spy: true })
vi.mock('@/api/praise', { spy: true })
vi.mock('@/platform/dialogs', { spy: true })
vi.mock('@/utils/openLogin', { spy: true })
const user = vi.hoisted(() => ({ userId: 'me', isLogin: true, userInfo: { userId: 'me', userName: '我' } }))
vi.mock('@/store/modules/user', () => ({ useUserStore: () => user }))

const face = { userName: '', avatarUrl: '', businessId: 'p', businessType: '1', parentId: '', content: '', mention: [], media: [], createDate: '', isCheck: '1', praiseCount: 0 }
const reply = (commentId: string): CommentReply => ({ ...face, commentId, userId: commentId })
const comment = (commentId: string, replyCount = 0, sent = Math.min(replyCount, 5)): CommentInfo => ({
  ...reply(commentId),
  replyCount,
  commentReplyRespList: Array.from({ length: sent }, (_, place) => reply(`${commentId}-${place + 1}`)),
})
const idsOf = (rows: readonly { commentId: string }[]) => rows.map(({ commentId }) => commentId)
const settled = () => new Promise((resolve) => setTimeout(resolve))
const said = (value: string) => ({ value, media: [], mention: [] })

let thread: Thread
let count: number
/** Replaces the comment form. It has only a text, which is saved as a draft when the form closes. */
const form = {
  show: false,
  text: '',
  open: (draft?: CommentDraft) => void Object.assign(form, { show: true, text: draft?.contents.join('') ?? '' }),
  clearInput: () => void (form.text = ''),
  close() {
    form.show = false
    thread.talk.keep({ media: [], contents: form.text ? [form.text] : [] })
  },
}

async function start(...comments: CommentInfo[]) {
  vi.mocked(getList).mockResolvedValueOnce(comments)
  count = 20
  thread = useThread({ id: 'p', genre: 1, pageSize: 5, placeholder: () => '说点什么', form: () => form, onCount: (change) => (count += change) })
  await settled()
  return thread.comments.list as [ThreadComment, ...ThreadComment[]]
}

beforeEach(() => {
  user.isLogin = true
  Object.assign(form, { show: false, text: '' })
  vi.mocked(add).mockResolvedValue(reply('new'))
  vi.mocked(remove).mockResolvedValue(undefined)
  vi.mocked(praise).mockResolvedValue(undefined)
  vi.mocked(chooseAction).mockImplementation(async (actions) => void (await actions.find(({ title }) => title === '删除')?.run()))
})

it('shows each reply once and in order while the user writes and deletes replies', async () => {
  const [long] = await start(comment('a', 12))
  const server = Array.from({ length: 12 }, (_, place) => reply(`a-${place + 1}`))
  vi.mocked(getReplies).mockImplementation(({ offset = 0, count: most = 0 }) => settled().then(() => server.slice(offset, offset + most)))
  vi.mocked(addReply).mockImplementation(() => Promise.resolve(server[server.push(reply('own')) - 1] ?? reply('')))
  vi.mocked(remove).mockImplementation((id) => Promise.resolve(server.splice(idsOf(server).indexOf(id), 1)))
  const erase = (place: number) => {
    const row = long.commentReplyRespList[place]
    return row && thread.talk.showMenu(Object.assign(row, { userId: 'me' }))
  }

  await thread.talk.write(long)
  await thread.talk.send(said('我也是'))
  expect(long.commentReplyRespList.at(-1)).toMatchObject({ commentId: 'own', userName: '我', toUserId: 'a' })
  await erase(1)
  await Promise.all([thread.unfold(long), erase(2), thread.unfold(long)])
  expect(long.nomore).toBe(false)
  await thread.unfold(long)
  expect(idsOf(long.commentReplyRespList)).toEqual(idsOf(server))
  expect(long).toMatchObject({ nomore: true, replyCount: 11 })
  expect(count).toBe(19)
})

it('offers to load more replies only if there are any', async () => {
  const comments = await start(comment('a'), comment('b', 5), comment('c', 6), comment('d', 3, 1))
  expect(comments.map(({ nomore }) => nomore)).toEqual([true, true, false, false])
})

it('names one reason at a time why a comment cannot be sent', () => {
  const [names, full, half] = [Array.from({ length: 5 }, () => ({ userId: '1', userName: 'Amy' })), { finished: true }, { finished: false }]
  expect(objectionTo({ media: [full, half], content: '', mention: names })).toBe('图片上传中请稍后')
  expect(objectionTo({ media: [full], content: '', mention: names })).toBe('请输入评论内容')
  expect(objectionTo({ media: [full], content: '好', mention: names })).toBe('最多只能@4个用户')
  expect(objectionTo({ media: [full], content: '好', mention: names.slice(1) })).toBeUndefined()
})

it('keeps a separate draft for each comment that the user replies to, until it is sent', async () => {
  const [first, second] = await start(comment('a'), comment('b'))
  if (!second) throw new Error('There is no second comment')
  const write = async (text: string, target?: ThreadComment) => {
    await thread.talk.write(target)
    form.text = text
  }
  await write('给帖子')
  form.close()
  await write('给第一条', first)
  expect(thread.talk.prompt).toBe('评论@')

  vi.mocked(addReply).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await thread.talk.send(said(form.text))
  expect(form).toMatchObject({ show: true, text: '给第一条' })
  expect(notice.text).toBe('发送失败')
  expect(count).toBe(20)

  // The user begins a second reply while the first reply is still being sent.
  let accept: (sent: CommentReply) => void = () => {}
  vi.mocked(addReply).mockReturnValueOnce(new Promise((resolve) => (accept = resolve)))
  const sending = thread.talk.send(said(form.text))
  form.close()
  await write('给第二条', second)
  await thread.talk.send(said(form.text))
  accept(reply('own'))
  await sending
  expect(form).toMatchObject({ show: true, text: '给第二条' })
  expect(idsOf(first.commentReplyRespList)).toEqual(['own'])
  expect(second.replyCount).toBe(0)
  expect(count).toBe(21)
  form.close()

  await write('', first)
  form.close()
  await thread.talk.sendDraft()
  expect(add).toHaveBeenLastCalledWith({ id: 'p', genre: 1, content: '给帖子', mention: [], media: [] })
  expect(idsOf(thread.comments.list)).toEqual(['new', 'a', 'b'])
  expect(thread.talk.draft.value).toBe('')
  await thread.talk.write(second)
  expect(form.text).toBe('给第二条')
})

it('counts a comment only once if the user sends it again after a lost response', async () => {
  await start(comment('a'))
  vi.mocked(add).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await thread.talk.send(said('在吗'))
  vi.mocked(getList).mockResolvedValueOnce([comment('new'), comment('a')])
  await thread.comments.refresh()
  expect(await thread.talk.send(said('在吗'))).toBe(true)
  expect(idsOf(thread.comments.list)).toEqual(['new', 'a'])
  expect(thread.latest.value).toBe('new')
  expect(count).toBe(20)
})

it('keeps likes, loaded replies and new replies when the comments are loaded again', async () => {
  const [long] = await start(comment('a', 8), comment('b'))
  vi.mocked(getReplies).mockResolvedValueOnce(['a-6', 'a-7', 'a-8'].map(reply))
  await thread.unfold(long)
  vi.mocked(addReply).mockResolvedValueOnce(reply('own'))
  await thread.talk.write(long)
  await thread.talk.send(said('我也是'))
  const liked = [long, long.commentReplyRespList[6] ?? long]
  for (const row of liked) await thread.talk.likes.toggle(row)

  // Meanwhile, the second reply was deleted and a new one was added.
  const [first, , ...others] = comment('a', 9).commentReplyRespList
  vi.mocked(getList).mockResolvedValueOnce([{ ...comment('a', 9), commentReplyRespList: [first ?? reply(''), ...others, reply('a-6')] }, comment('b')])
  await thread.comments.refresh()
  expect(idsOf(long.commentReplyRespList)).toEqual(['a-1', 'a-3', 'a-4', 'a-5', 'a-6', 'a-7', 'a-8', 'own'])
  expect([...liked, long.commentReplyRespList[0] ?? long].map(thread.talk.likes.isLiked)).toEqual([true, true, false])
  expect(long).toMatchObject({ received: 7, nomore: false, open: true })
})

it('removes a comment with its replies, unless deleting it fails', async () => {
  const [mine, other] = await start({ ...comment('a', 3), userId: 'me' }, comment('b'))
  vi.mocked(remove).mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await thread.talk.showMenu(mine)
  expect(notice.text).toBe('删除失败')
  expect(count).toBe(20)
  await thread.talk.showMenu(mine)
  expect(notice.text).toBe('删除成功')
  expect(idsOf(thread.comments.list)).toEqual(['b'])
  expect(count).toBe(16)
  if (other) await thread.talk.showMenu(other)
  expect(vi.mocked(chooseAction).mock.lastCall?.[0].map(({ title }) => title)).toEqual(['回复', '举报'])
})

it('likes and unlikes a comment, and opens the login page for guests', async () => {
  const [row] = await start(comment('a'))
  const { toggle, isLiked } = thread.talk.likes
  await toggle(row)
  expect(isLiked(row)).toBe(true)
  expect(row.praiseCount).toBe(1)
  await toggle(row)
  expect(isLiked(row)).toBe(false)
  expect(row.praiseCount).toBe(0)
  expect(praise).toHaveBeenLastCalledWith({ id: 'a', genre: 3, type: 2 })

  user.isLogin = false
  vi.mocked(openLogin).mockReturnValue()
  await Promise.all([thread.talk.likes.toggle(row), thread.talk.write(), thread.talk.showMenu(row)])
  expect(openLogin).toHaveBeenCalledTimes(3)
  expect(form.show).toBe(false)
  expect(isLiked(row)).toBe(false)
})
