import { beforeEach, expect, test, vi } from 'vitest'
import { AI_API_KEY, AI_BASE_URL } from '@/config'
import { request, upload } from '@/platform/http'
import { aiVoiceStartConversation, continueConversation, startConversation } from './ai'
import type { StreamPiece } from './aiReply'

vi.mock('@/platform/http', () => ({ request: vi.fn(), upload: vi.fn() }))

const event = (type: string, content: string) => `data: ${JSON.stringify({ type, content })}\n`
const whole = (data: unknown, statusCode = 200) => vi.mocked(request).mockResolvedValue({ data, statusCode, header: {} })
const pieces: StreamPiece[] = []
const onStreamData = (piece: StreamPiece) => void pieces.push(piece)
beforeEach(() => void pieces.splice(0))

test('passes on a complete reply in pieces of up to three characters', async () => {
  whole(event('chat_id', '7') + event('llm_chunk', '先量体温，再🐱') + event('llm_chunk', '看'))
  expect(await continueConversation({ chat_id: '6', user_message: '它吐了', onStreamData })).toEqual({ chatId: '7', content: '先量体温，再🐱看' })
  expect(pieces.map(({ content }) => content)).toEqual(['先量体', '温，再', '🐱', '看'])
  expect(pieces.at(-1)?.fullContent).toBe('先量体温，再🐱看')
  expect(vi.mocked(request).mock.lastCall?.[0]).toMatchObject({
    url: `${AI_BASE_URL}/aiChat/qna/continue_conversation`,
    header: { 'X-API-Key': AI_API_KEY },
    body: '{"chat_id":"6","user_message":"它吐了"}',
  })
})

test('rejects if the service reports an error or sends no answer', async () => {
  whole(event('llm_chunk', '网关错误'), 502)
  await expect(startConversation({ user_message: '在吗', onStreamData })).rejects.toThrow('502')
  // If a reply is plain JSON, without "data:", `request` parses it and returns an object.
  whole({ type: 'error', content: '模型过载' })
  await expect(startConversation({ user_message: '在吗' })).rejects.toThrow('模型过载')
  whole('')
  await expect(startConversation({ user_message: '在吗' })).rejects.toThrow()
  expect(pieces).toEqual([])

  const file = 'data:audio/mp4;base64,AAAA'
  for (const reply of [{ statusCode: 500, text: event('llm_chunk', '出错页') }, { statusCode: 200, text: event('status', 'complete') }]) {
    vi.mocked(upload).mockResolvedValue(reply)
    await expect(aiVoiceStartConversation({ file })).rejects.toThrow()
  }
})

test("while a reply is shown piece by piece, the model's text replaces the result of the analysis", async () => {
  vi.mocked(upload).mockResolvedValue({ statusCode: 200, text: event('analysis_complete', '短促。') + event('llm_chunk', '饿了') })
  expect((await aiVoiceStartConversation({ file: 'data:audio/mp4;base64,AAAA', onStreamData })).content).toBe('短促。饿了')
  expect(pieces.map(({ fullContent }) => fullContent)).toEqual(['短促。', '饿了'])
})
