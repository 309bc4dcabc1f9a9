import type { IncomingMessage } from 'node:http'
import { pipeline } from 'node:stream/promises'
import { Busboy } from '@fastify/busboy'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { greediest } from './connections.ts'
import { inputOf, type ComingFile } from './family.ts'

const MiB = 1024 * 1024
/** The maximum sizes of request bodies, in bytes: `record` for JSON, `upload` for a form with a file. Larger requests are refused. */
const largest = { record: 16 * MiB, upload: 500 * MiB }
/** The maximum memory for all JSON bodies that are still arriving, in bytes. */
const mostComing = 256 * MiB
/** The time in which a JSON body must arrive, in milliseconds. The app waits just as long for a response. */
const patience = 60_000
/** The largest text field of an upload form, in bytes. */
const longestText = 64 * 1024

const failure = (statusCode: number, text: string) => Object.assign(new Error(text), { statusCode })
const broken = failure(400, 'The upload form is not valid')

/**
 * Reads the bodies of requests. JSON stays text, because the signature covers the text. A form becomes an object. Its file must be the last
 * field, because the object is returned before later fields have arrived.
 */
export function readBodies(app: FastifyInstance): void {
  app.removeAllContentTypeParsers()
  app.addContentTypeParser('application/json', (_request: FastifyRequest, body: IncomingMessage) => readRecord(body))
  app.addContentTypeParser('multipart/form-data', (_request: FastifyRequest, body: IncomingMessage) => readForm(body))
  // Reads the rest of an uploaded file if the handler hasn't done it. Otherwise the upload would stop halfway, and the app would never get
  // the response.
  app.addHook('onResponse', ({ body }, _reply, done) => {
    inputOf(body).file('file')?.content.resume()
    done()
  })
}

/** The JSON bodies that are still arriving, and how many bytes of each are in memory. */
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

/** Resolves when the text fields are read. The file is a stream, so that a large file doesn't fill the memory. */
async function readForm(body: IncomingMessage): Promise<Record<string, unknown>> {
  const { 'content-type': type = '' } = body.headers
  if (!type.includes('boundary=')) throw broken
  const texts: Record<string, string> = {}
  const form = new Busboy({ headers: { 'content-type': type }, limits: { fieldSize: longestText, files: 1 } })
  form.on('field', (name, value) => (texts[name] = value))
  // If an upload is interrupted, the file emits `error`. Without a listener for this event, the server would crash.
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
    throw error === tooLarge ? error : failure(400, 'The connection was lost during the upload')
  }
}
