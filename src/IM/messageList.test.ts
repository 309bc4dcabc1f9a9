import { expect, test } from 'vitest'
import type { ImMessage } from '@/api/imMessage'
import { MessageList } from './messageList'

const message = (content: string, fields = {}) => ({ id: content, content, msgType: 0, extras: {}, createTime: 0, ...fields }) as ImMessage

test('a failed message keeps its position when the others are loaded again', () => {
  const list = new MessageList()
  const page = [message('later', { createTime: 2 }), message('first', { createTime: 1 })]
  list.take(message('first', { createTime: 1 }))
  for (const own of ['refused', 'refused too']) list.fail(list.write(message(own)), 'no')
  list.take(message('later', { createTime: 2 }))
  list.restart(page)
  const order = ['first', 'refused', 'refused too', 'later']
  expect(list.rows.value.map(({ content }) => content)).toEqual(order)

  const afterRestart = new MessageList()
  for (const refused of list.rows.value.slice(1, 3)) afterRestart.write({ ...refused })
  afterRestart.restart(page)
  expect(afterRestart.rows.value.map(({ content }) => content)).toEqual(order)
})

test('sorts by the time of the server, even if the clock of the phone is ahead', () => {
  const list = new MessageList()
  const own = list.write(message('own', { createTime: 1000 }))
  list.settle(own)
  list.restart([message('later', { createTime: 3 }), message('late', { createTime: 2 })])
  list.takeAll([message('own', { createTime: 1 })])
  expect(list.rows.value.map(({ content }) => content)).toEqual(['own', 'late', 'later'])
  const again = new MessageList()
  again.settle(again.write(message('own', { createTime: 1000 })))
  again.restart([message('later', { createTime: 3 })])
  expect(again.newest?.createTime).toBe(3)
})

test('own messages keep the order in which they were written, even if the server receives them in a different order', () => {
  const list = new MessageList()
  const [picture, words] = ['picture', 'words'].map((content) => list.write(message(content, { status: 'loading' })))
  const order = () => list.rows.value.map(({ content }) => content)
  list.take(message('words', { createTime: 2 }))
  list.take(message('answer', { createTime: 3 }))
  expect(order()).toEqual(['picture', 'words', 'answer'])
  if (words) list.settle(words)
  if (picture) list.settle(picture)
  list.take(message('picture', { createTime: 4 }))
  list.take(message('next', { createTime: 5 }))
  list.restart([message('next', { createTime: 5 }), message('picture', { createTime: 4 }), message('answer', { createTime: 3 }), message('words', { createTime: 2 })])
  expect(order()).toEqual(['picture', 'words', 'answer', 'next'])
})

test('a sent message is sorted by its time, even if a message that was written after it has failed', () => {
  const list = new MessageList()
  list.take(message('first', { createTime: 1 }))
  const [, words] = ['picture', 'words'].map((content) => list.write(message(content, { status: 'loading' })))
  if (words) list.fail(words, 'no')
  list.take(message('theirs', { createTime: 2 }))
  list.take(message('picture', { createTime: 3 }))
  expect(list.rows.value.map(({ content }) => content)).toEqual(['first', 'theirs', 'picture', 'words'])
})

test('messages with the same time keep their order, even if a message between them was deleted', () => {
  const list = new MessageList()
  list.drop('deleted')
  list.restart([message('last', { createTime: 3 }), message('second', { createTime: 1 }), message('deleted', { createTime: 1 }), message('first', { createTime: 1 })])
  expect(list.rows.value.map(({ content }) => content)).toEqual(['first', 'second', 'last'])
})

test('a reply is shown below the messages that it answers, even if their confirmations were lost', () => {
  const list = new MessageList()
  for (const own of ['first', 'second']) list.write(message(own, { status: 'loading' }))
  const page = [message('answer', { createTime: 3 }), message('second', { createTime: 2 }), message('first', { createTime: 1 })]
  list.restart(page)
  expect(list.rows.value.map(({ content }) => content)).toEqual(['first', 'second', 'answer'])
})

test('a message counts as unread again if the server did not receive the report that it was read', () => {
  const list = new MessageList()
  const unread = { readCount: 0, unreadCount: 1 }
  list.take(message('theirs', { createTime: 1, readBody: unread })).readBody = { readCount: 0, unreadCount: 0 }
  list.restart([message('theirs', { createTime: 1, readBody: unread })])
  expect(list.get('theirs')?.readBody).toEqual(unread)
})

test('a reply is shown below the text that it answers, even while a picture that was sent before the text is still uploading', () => {
  const list = new MessageList()
  list.take(message('first', { createTime: 1 }))
  const [picture, words] = ['picture', 'words'].map((content) => list.write(message(content, { status: 'loading' })))
  for (const own of [words, picture]) {
    if (own) list.settle(own)
    if (own) own.status = 'success'
    list.take(message('answer', { createTime: 2 }))
    expect(list.rows.value.map(({ content }) => content)).toEqual(['first', 'picture', 'words', 'answer'])
  }
})
