import type { FastifyInstance, FastifyRequest } from 'fastify'
import { encode } from 'uqr'
import { refuseUnless } from './family.ts'
import { writePng } from './png.ts'

type Asked = FastifyRequest<{ Querystring: { page?: string; scene?: string } }>

const dot = 8
/** The maximum length of an address, in bytes. A longer address may not fit into one QR code. */
const longest = 2000

/** Serves the QR code on the picture with which users share a post. The real servers create a code for a WeChat mini program instead. */
export function serveMiniCode(app: FastifyInstance): void {
  app.get('/api/main/common/miniCode', ({ protocol, host, query: { page = '', scene = '' } }: Asked, reply) => {
    const address = `${protocol}://${host}/#/${page}?scene=${encodeURIComponent(scene)}`
    refuseUnless(Buffer.byteLength(address) <= longest, '页面地址过长')
    const { data, size } = encode(address, { ecc: 'M', border: 1 })
    const side = size * dot
    const pixels = Uint8Array.from({ length: side * side }, (_, place) => Number(data[Math.floor(place / side / dot)]?.[Math.floor((place % side) / dot)]))
    return reply.type('image/png').header('access-control-allow-origin', '*').send(writePng(side, side, [[255, 255, 255], [0, 0, 0]], pixels))
  })
}
