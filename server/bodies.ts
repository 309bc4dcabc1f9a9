import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { inputOf, type ComingFile } from './family.ts'
import { greediest } from './greediest.ts'

const MiB = 1024 * 1024
/** Whoever announces or sends more is refused before the rest is read. */
const largest = { record: 16 * MiB, upload: 500 * MiB }
/** So much of all records together may be on its way. */
const mostComing = 256 * MiB
/** Milliseconds for a record to come: the app waits no longer for the answer. A file may take longer, as long as it moves. */
const patience = 60_000
/** Bytes before the file of a form, which are a few short texts. */
const longestHead = 64 * 1024

const failure = (statusCode: number, text: string) => Object.assign(new Error(text), { statusCode })

/** A record is given as its text, which is what was signed; a form as a record of its texts and its file, which stands last. */
export function readBodies(app: FastifyInstance): void {
  app.removeAllContentTypeParsers()
  app.addContentTypeParser('application/json', (_request: FastifyRequest, body: IncomingMessage) => readRecord(body))
  app.addContentTypeParser('multipart/form-data', (_request: FastifyRequest, body: IncomingMessage) => readForm(body))
  // A file that nobody took runs off, or its sender would never hear why.
  app.addHook('onResponse', ({ body }, _reply, done) => {
    inputOf(body).file('file')?.content.resume()
    done()
  })
}

/** Records that are on their way, and how many bytes of each are here. */
const coming = new Map<IncomingMessage, number>()

async function readRecord(body: IncomingMessage): Promise<string> {
  const late = setTimeout(() => body.destroy(), patience)
  const parts: Buffer[] = []
  try {
    for await (const part of partsOf(body, largest.record)) {
      parts.push(part)
      coming.set(body, (coming.get(body) ?? 0) + part.length)
      greediest(coming.keys(), (each) => coming.get(each) ?? 0, mostComing)?.destroy()
    }
    return Buffer.concat(parts).toString()
  } finally {
    clearTimeout(late)
    coming.delete(body)
  }
}

/** The texts are there at once. The file comes to whoever takes it, and costs nobody memory. */
async function readForm(body: IncomingMessage): Promise<Record<string, unknown>> {
  const type = body.headers['content-type'] ?? ''
  const end = `\r\n--${/boundary="?([^\s";]+)/.exec(type)?.[1]}`
  const parts = partsOf(body, largest.upload)
  let head = Buffer.alloc(0)
  let start
  while ((start = fileStart(head)) < 0) {
    if (head.length > longestHead) throw failure(400, 'The form is too long')
    const { value, done } = await parts.next()
    if (done) return textsOf(type, head)
    head = Buffer.concat([head, value])
  }
  const { file, ...texts } = await textsOf(type, Buffer.concat([head.subarray(0, start), Buffer.from(`${end}--\r\n`)]))
  if (!(file instanceof File)) throw failure(400, 'The file has another name')
  const content = Readable.from(untilText(end, head.subarray(start), parts))
  // Who takes it hears of a failure, too; where nobody does, it would end the server.
  content.on('error', () => {})
  return { ...texts, file: { name: file.name, content } satisfies ComingFile }
}

/** Where the first file of a form begins, if that is here yet. */
function fileStart(head: Buffer): number {
  const name = head.indexOf('; filename=')
  const end = name < 0 ? -1 : head.indexOf('\r\n\r\n', name)
  return end < 0 ? -1 : end + 4
}

async function textsOf(type: string, form: Buffer<ArrayBuffer>): Promise<Record<string, unknown>> {
  const fields = await new Response(form, { headers: { 'content-type': type } }).formData().catch(() => {
    throw failure(400, 'The form is broken')
  })
  return Object.fromEntries(fields)
}

/** What stands before a text, which may come in two pieces. */
async function* untilText(end: string, begun: Buffer, parts: AsyncGenerator<Buffer>): AsyncGenerator<Buffer> {
  let rest = begun
  while (!rest.includes(end)) {
    const sure = Math.max(rest.length - end.length, 0)
    yield rest.subarray(0, sure)
    const { value, done } = await parts.next()
    if (done) throw failure(400, 'The file is broken off')
    rest = Buffer.concat([rest.subarray(sure), value])
  }
  yield rest.subarray(0, rest.indexOf(end))
  while (!(await parts.next()).done);
}

async function* partsOf(body: IncomingMessage, most: number): AsyncGenerator<Buffer> {
  const tooLarge = failure(413, 'The body is too large')
  if (Number(body.headers['content-length']) > most) throw tooLarge
  let size = 0
  try {
    for await (const part of body as AsyncIterable<Buffer>) {
      size += part.length
      if (size > most) throw tooLarge
      yield part
    }
  } catch (error) {
    throw error === tooLarge ? error : failure(400, 'The connection is broken')
  }
}
