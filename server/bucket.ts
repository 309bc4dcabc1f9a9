import { createHash, createHmac, randomBytes, randomUUID } from 'node:crypto'
import { copyFileSync, createWriteStream, existsSync, mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { fileURLToPath } from 'node:url'
import fastifyStatic from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import type { Credentials } from '../src/media/postPolicy.ts'
import { inputOf, refuseUnless, type ComingFile, type Input } from './family.ts'
import { writePng } from './png.ts'
import { mayStore, noteUpload, ownsFile } from './records/uploads.ts'
import { change } from './tables.ts'

// This file replaces the storage service for uploaded files, and accepts the same signed forms.

/** The folder of the uploaded files. */
let folder = ''
/** The folder for files that are still being uploaded. */
let unfinished = ''
const secret = randomBytes(32)
const longestKey = 200

export async function serveBucket(app: FastifyInstance, dataFolder: string): Promise<void> {
  folder = join(dataFolder, 'bucket')
  unfinished = join(dataFolder, 'unfinished')
  rmSync(unfinished, { recursive: true, force: true })
  for (const each of [folder, unfinished]) mkdirSync(each, { recursive: true, mode: 0o700 })

  await app.register(fastifyStatic, {
    // The second folder contains files of the app itself, such as the posters for invitations.
    root: [folder, fileURLToPath(new URL('world/bucket', import.meta.url))],
    prefix: '/bucket/',
    decorateReply: false,
    maxAge: '365d',
    immutable: true,
    // An uploaded HTML page must not run scripts with the rights of the app.
    setHeaders: (reply) => reply.setHeader('content-security-policy', 'sandbox'),
  })

  const openToAll = { 'access-control-allow-origin': '*', 'access-control-allow-methods': 'GET, POST', 'access-control-allow-headers': '*' }
  for (const url of ['/bucket', '/bucket/']) {
    app.options(url, (_request, reply) => reply.code(204).headers(openToAll).send())
    app.post(url, async (request, reply) => {
      const form = inputOf(request.body)
      const [file, key, userId] = [form.file('file'), form.text('key'), signerOf(form)]
      reply.headers(openToAll)
      if (!file || !isKey(key)) return reply.code(400).send()
      if (!userId || !mayStore(userId, key)) return reply.code(403).send()
      await receive(file, (path) => change(() => store(userId, key, path)))
      return reply.code(204).send()
    })
  }
}

/** Returns credentials for a user's upload. They contain the user's id and are derived from `secret`, so they needn't be stored. */
export function newCredentials(userId: string): Credentials {
  const tmpSecretId = `${userId}.${randomUUID()}`
  return { tmpSecretId, tmpSecretKey: keyOf(tmpSecretId), sessionToken: keyOf(tmpSecretId + ' session') }
}

/** Receives a file and calls `use` with its temporary path. `use` must move the file, because the temporary file is deleted afterwards. */
export async function receive<Result>({ content }: ComingFile, use: (path: string) => Result): Promise<Result> {
  const path = join(unfinished, randomUUID())
  try {
    await pipeline(content, createWriteStream(path))
    return use(path)
  } finally {
    rmSync(path, { force: true })
  }
}

/** Stores a received file under the name `key`. Returns the path of its URL, such as "/bucket/cat.webp". */
export function store(userId: string, key: string, received: string): string {
  // Another upload may have taken the name while this file was arriving.
  refuseUnless(mayStore(userId, key), '文件名已被使用')
  noteUpload(userId, key)
  const path = join(folder, key)
  mkdirSync(dirname(path), { recursive: true })
  renameSync(received, path)
  return `/bucket/${key}`
}

/**
 * Stores the small version of a user's file, unless the app has uploaded one. The server can't scale pictures, so a picture is copied
 * unchanged. For a video, it stores a grey picture.
 */
export function storeSmallCopy(userId: string, path: string, isVideo: boolean): void {
  const key = path.replace(/^\/bucket\//, '')
  const copy = `small/${isVideo ? key.replace(/\w+$/, 'jpg') : key}`
  const isStored = (name: string) => existsSync(join(folder, name))
  if (!isKey(key) || !ownsFile(userId, key) || !isStored(key) || isStored(copy)) return
  const made = join(unfinished, randomUUID())
  if (isVideo) writeFileSync(made, writePng(16, 9, [[60, 60, 66]], new Uint8Array(16 * 9)))
  else copyFileSync(join(folder, key), made)
  store(userId, copy, made)
}

function isKey(key: string): boolean {
  return key.length <= longestKey && /^(small\/)?[\w-]+\.\w+$/.test(key)
}

/** Returns the id of the user whose credentials signed the upload, or undefined if the signature isn't valid. */
function signerOf(form: Input): string | undefined {
  const id = form.text('q-ak')
  const keyTime = form.text('q-key-time')
  const policy = Buffer.from(form.text('policy'), 'base64').toString()
  const [start = 0, end = 0] = keyTime.split(';').map(Number)
  const time = Date.now() / 1000
  const isSigned =
    form.text('x-cos-security-token') === keyOf(id + ' session') &&
    form.text('q-signature') === hmac(hmac(keyOf(id), keyTime), createHash('sha1').update(policy).digest('hex')) &&
    policy.includes(`{"q-ak":"${id}"},{"q-sign-time":"${keyTime}"}`) &&
    start - 60 <= time &&
    time <= end
  return isSigned ? id.split('.')[0] : undefined
}

function keyOf(id: string): string {
  return createHmac('sha256', secret).update(id).digest('hex')
}

function hmac(key: string, text: string): string {
  return createHmac('sha1', key).update(text).digest('hex')
}
