import { expect, test, vi } from 'vitest'
import { readReply, type StreamPiece } from './aiReply'

const event = (type: string, more: object | string) => `data: ${JSON.stringify({ type, ...(typeof more === 'string' ? { content: more } : more) })}\n\n`
const id = event('chat_id', 'a1')
const [one, two] = [event('llm_chunk', '猫在打呼噜🐱，'), event('llm_chunk', '它很放松。')]

async function read(body: Parameters<typeof readReply>[0], wishes: Parameters<typeof readReply>[1] = {}) {
  const pieces: StreamPiece[] = []
  const reply = await readReply(body, { onStreamData: (piece) => pieces.push(piece), ...wishes }).catch((error: Error) => error.message)
  return { reply, pieces, texts: pieces.map(({ content }) => content) }
}

async function* cut(text: string, size: number) {
  const bytes = new TextEncoder().encode(text)
  for (let place = 0; place < bytes.length; place += size) yield await Promise.resolve(bytes.slice(place, place + size))
}

test('reads a reply correctly wherever it is cut, even inside a character', async () => {
  const text = id + one + two
  const whole = await read([text])
  expect(whole.reply).toEqual({ chatId: 'a1', content: '猫在打呼噜🐱，它很放松。' })
  expect(whole.pieces.at(-1)).toEqual({ type: 'content', content: '它很放松。', fullContent: '猫在打呼噜🐱，它很放松。' })
  for (let size = 1; size < 90; size++) expect(await read(cut(text, size))).toEqual(whole)
})

test.each<[string, string, string[], unknown]>([
  ['the last line has no line break', id + one.trimEnd(), ['猫在打呼噜🐱，'], { chatId: 'a1', content: '猫在打呼噜🐱，' }],
  ['the last event is incomplete', one + two.slice(0, 30), ['猫在打呼噜🐱，'], { content: '猫在打呼噜🐱，' }],
  ['it continues after the end mark', `${one}data: [DONE]\n${two}`, ['猫在打呼噜🐱，'], { content: '猫在打呼噜🐱，' }],
  ['the service reports an error in the middle', one + event('error', '模型过载') + two, ['猫在打呼噜🐱，', '模型过载'], '模型过载'],
  ['the service stops early', event('pipeline_halted', { reason: '没有猫' }) + one, ['处理中止: 没有猫'], '处理中止: 没有猫'],
  ['lines end with CR LF and some contain no data', `: ping\r\nevent: x\r\ndata: null\r\n\r\ndata:${one.slice(6).trimEnd()}\r\n`, ['猫在打呼噜🐱，'], { content: '猫在打呼噜🐱，' }],
  ['it is empty', '\n \n', [], { content: '' }],
])('handles a reply correctly if %s', async (_case, text, texts, reply) => {
  for (const size of [1, 7, 1000]) expect(await read(cut(text, size))).toMatchObject({ texts, reply })
})

test('passes on the id of the conversation unchanged, even if the rest of the reply fails', async () => {
  const onChatId = vi.fn()
  await read([event('chat_id', { content: 7 }) + one + event('error', '模型过载')], { onChatId })
  expect(onChatId).toHaveBeenCalledExactlyOnceWith(7)
})

test('reports the steps of an analysis, and reads plain text if `takesText` is set', async () => {
  const steps = event('status', 'processing_started') + event('pipeline_step', { name: '听', status: 'running' }) + event('pipeline_step', { name: '听', status: 'complete', result: 1 })
  const { pieces, texts } = await read([steps + event('analysis_complete', '短促。') + one])
  expect(texts).toEqual(['正在开始处理语音...', '正在执行: 听...', '听 完成', '短促。', '猫在打呼噜🐱，'])
  expect(pieces.at(-1)?.fullContent).toBe('短促。猫在打呼噜🐱，')
  expect((await read([`: ping\nevent: x\n它很开心\n${one.slice(0, 20)}`], { takesText: true })).reply).toEqual({ content: '它很开心\n' })
})
