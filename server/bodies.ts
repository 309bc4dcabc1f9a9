import type { IncomingMessage } from 'node:http'
import { pipeline } from 'node:stream/promises'
import { Busboy } from '@fastify/busboy'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { greediest } from './connections.ts'
import { inputOf, type ComingFile } from './family.ts'

const MiB = 1024 * 1024
/** Whoever announces or sends more is refused before the rest is read. */
const largest = { record: 16 * MiB, upload: 500 * MiB }
/** So much of all records together may be on its way. */
const mostComing = 256 * MiB
/** Milliseconds for a record to come: the app waits no longer for the answer. A file may take longer, as long as it moves. */
const patience = 60_000
/** Bytes of a text that comes with a file. */
const longestText = 64 * 1024

const failure = (statusCode: number, text: string) => Object.assign(new Error(text), { statusCode })
const broken = failure(400, 'The form is broken')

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
  const { 'content-type': type = '' } = body.headers
  if (!type.includes('boundary=')) throw broken
  const texts: Record<string, string> = {}
  const form = new Busboy({ headers: { 'content-type': type }, limits: { fieldSize: longestText, files: 1 } })
  form.on('field', (name, value) => (texts[name] = value))
  // Who takes the file hears that it breaks off; where nobody does, it would end the server.
  const file = new Promise<ComingFile>((resolve) => form.on('file', (_name, content, name) => resolve({ name, content: content.on('error', () => {}) })))
  const end = pipeline(partsOf(body, largest.upload), form).catch((error: Error) => {
    throw 'statusCode' in error ? error : broken
  })
  end.catch(async (error: Error) => (await file).content.destroy(error))
  return { ...(await Promise.race([file.then((coming) => ({ file: coming })), end])), ...texts }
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
