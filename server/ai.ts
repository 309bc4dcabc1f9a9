import { randomUUID } from 'node:crypto'
import { Readable } from 'node:stream'
import { finished } from 'node:stream/promises'
import { setTimeout as sleep } from 'node:timers/promises'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { AI_API_KEY } from '../src/config.ts'
import { inputOf, readJson, refuseUnless, type Input } from './family.ts'
import { preparedAnswer } from './preparedAnswers.ts'

// This file replaces the AI service. To see how the app handles errors, send one of these words as the whole question: 慢 (slow response),
// 沉默 (the response stops but doesn't end), 断线 (lost connection), 报错 (an error in the response), 拒绝 (refused request).

const self = '我只是本地演示的替身，没有接入真正的AI，'

const answers: Record<string, (input: Input) => object[]> = {
  '/aiChat/qna/start_conversation': (input) => [newChat(), ...answerTo(questionOf(input), '所以')],
  '/aiChat/qna/continue_conversation': goOn,
  '/aiVoice/start_conversation': (input) => [newChat(), ...analyse(input, '识别叫声', '听不懂这段叫声。接入以后，这里会告诉您它想表达什么。')],
  '/aiVoice/continue_conversation': goOn,
  '/aiImage/pipeline/image/start_conversation': (input) => analyse(input, '识别表情', '看不懂这张照片。接入以后，这里会告诉您它的表情和姿势在说什么。'),
}

const questionOf = (input: Input) => input.longText('user_message', 'post')
const newChat = () => ({ type: 'chat_id', content: randomUUID() })
const write = (text: string) => (text.match(/[^]{1,3}/gu) ?? []).map((content) => ({ type: 'llm_chunk', content }))

function goOn(input: Input): object[] {
  refuseUnless(input.text('chat_id'), '没有这段对话')
  return answerTo(questionOf(input), '这段对话我还记得，可还是')
}

function answerTo(question: string, so: string): object[] {
  const prepared = preparedAnswer(question)
  if (prepared) return write(`${prepared}\n\n（我是本地演示的替身，这段回答是事先写好的。）`)
  return write(`${self}${so}答不了“${question}”。\n\n可以到社区的“问答社区”问问大家，或者在“百科全书”里找一找。宠物不舒服时，请直接联系宠物医院。`)
}

function analyse(input: Input, name: string, text: string): object[] {
  refuseUnless(input.file('file'), '没有文件')
  const step = { type: 'pipeline_step', name }
  return [
    { type: 'status', content: 'processing_started' },
    { ...step, status: 'running' },
    { ...step, status: 'complete', result: name },
    ...write(self + text),
    { type: 'status', content: 'complete' },
  ]
}

export function serveAi(app: FastifyInstance): void {
  for (const [path, answer] of Object.entries(answers)) {
    app.post(`/api/ai${path}`, async ({ headers, body }: FastifyRequest, reply) => {
      if (headers['x-api-key'] !== AI_API_KEY) return reply.code(401).send()
      const input = inputOf(typeof body === 'string' ? readJson(body) : body)
      const mood = questionOf(input)
      if (mood === '拒绝') return reply.code(503).send()
      const events = answer(input)
      // The uploaded picture or sound isn't used, but must be read to the end, because the app only gets a response after the whole upload.
      const file = input.file('file')?.content.resume()
      if (file) await finished(file)
      return reply.type('text/event-stream').send(Readable.from(speak(events, mood)))
    })
  }
}

/** The size of the portions in which a response is sent, in bytes, and the usual pause after each portion, in milliseconds. */
const [portion, pause] = [47, 60]

async function* speak(events: object[], mood: string) {
  const isWell = !['沉默', '断线', '报错'].includes(mood)
  const said = isWell ? events : events.slice(0, 9)
  if (mood === '报错') said.push({ type: 'error', content: '模型过载' })
  const bytes = Buffer.from(said.map((event) => `data: ${JSON.stringify(event)}\n\n`).join(''))
  for (let place = 0; place < bytes.length; place += portion) {
    yield bytes.subarray(place, place + portion)
    await sleep(mood === '慢' ? 10 * pause : pause)
  }
  if (mood === '沉默') await new Promise(() => {})
  if (mood === '断线') throw new Error('A simulated broken connection')
}
