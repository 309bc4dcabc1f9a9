import { existsSync, readFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { basename, extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import fastifyStatic from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { fillFirstCart } from './firstCart.ts'

/** Serves the built app and the media files of the demo data. */
export async function servePages(app: FastifyInstance, dist: string): Promise<void> {
  const forever = { maxAge: '365d', immutable: true } as const
  await app.register(fastifyStatic, { root: fileURLToPath(new URL('world', import.meta.url)), prefix: '/world/', ...forever })
  if (!existsSync(join(dist, 'index.html'))) return

  await app.register(fastifyStatic, { root: dist, decorateReply: false, index: false })

  app.get('/', (_request, reply) => {
    const page = readFileSync(join(dist, 'index.html'), 'utf8')
    return reply
      .type('text/html')
      .header('cache-control', 'no-cache')
      .send(page.replace('</head>', () => `${fillFirstCart()}</head>`))
  })

  // The names of these files contain a hash of the content, so the server can keep the compressed files, and browsers can cache them.
  const compressed = new Map<string, Promise<Buffer>>()
  app.get<{ Params: { name: string } }>('/assets/:name', async (request, reply) => {
    const name = basename(request.params.name)
    const path = join(dist, 'assets', name)
    const type = { '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml', '.wasm': 'application/wasm' }[extname(name)]
    const encoding = ['br', 'gzip'].find((one) => request.headers['accept-encoding']?.includes(one))
    if (!type || !encoding || !existsSync(path)) return reply.sendFile(`assets/${name}`, dist, forever)

    const key = `${encoding} ${name}`
    if (!compressed.has(key)) compressed.set(key, readFile(path).then(compressors[encoding]))
    reply.header('vary', 'accept-encoding').header('cache-control', 'public, max-age=31536000, immutable')
    return reply.type(type).header('content-encoding', encoding).send(await compressed.get(key))
  })
}

/** Brotli compresses files above this size, in bytes, a little less, because its best compression would take too long. */
const largestForBest = 256 * 1024

const compressors: Record<string, (text: Buffer) => Promise<Buffer>> = {
  br: (text) => promisify(brotliCompress)(text, { params: { [constants.BROTLI_PARAM_QUALITY]: text.length > largestForBest ? 8 : 11 } }),
  gzip: (text) => promisify(gzip)(text),
}
