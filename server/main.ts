import type { AddressInfo } from 'node:net'
import { resolve } from 'node:path'
import { parseArgs } from 'node:util'
import Fastify from 'fastify'
import { serveAi } from './ai.ts'
import { serveApis } from './api.ts'
import { readBodies } from './bodies.ts'
import { serveBucket } from './bucket.ts'
import { enterCall } from './calls.ts'
import { resetCode, smsCode } from './codes.ts'
import { limitConnections } from './connections.ts'
import { gatherAll } from './gathered.ts'
import { serveMap } from './map.ts'
import { serveMiniCode } from './miniCode.ts'
import { joinNetwork, serveAuthority } from './network.ts'
import { servePages } from './pages.ts'
import { serveRecall } from './recall.ts'
import { users } from './records/users.ts'
import { seed } from './seed/index.ts'
import { enterChat } from './socket.ts'
import { change, closeTables, openTables, removeTables } from './tables.ts'
import { serveSockets } from './upgrade.ts'

/**
 * The time after which a request without traffic is aborted, in milliseconds. It must be longer than the minute that the app waits for a
 * response.
 */
const longestSilence = 120_000

// The local backend, which replaces the real servers. When it is ready, it prints its addresses and the login codes to stdout, as one
// line of JSON. Everything else is printed to stderr.

try {
  const { values: options } = parseArgs({
    options: {
      port: { type: 'string', default: '8080' },
      data: { type: 'string', default: 'data' },
      dist: { type: 'string', default: 'dist' },
      reset: { type: 'boolean', default: false },
      // Opens the server to the local network by HTTPS. Without `cert` and `key` it creates its own certificate.
      host: { type: 'boolean', default: false },
      cert: { type: 'string' },
      key: { type: 'string' },
    },
  })
  const data = resolve(options.data)

  if (!options.cert !== !options.key || (options.cert && !options.host)) throw new Error('--cert and --key need each other, and --host')
  const network = options.host ? await joinNetwork(data, options) : undefined
  const app = Fastify({ forceCloseConnections: true, connectionTimeout: longestSilence, https: network ?? null })
  app.addHook('onError', ({ url }, _reply, error, done) => {
    if ((error.statusCode ?? 500) >= 500) console.error(url.replace(/\?.*/, ''), error)
    done()
  })
  limitConnections(app)
  readBodies(app)
  await serveApis(app)
  serveMiniCode(app)
  serveRecall(app)
  serveSockets(app, { '/': enterChat, '/calls': enterCall })
  serveAi(app)
  serveMap(app)
  if (network?.authority) serveAuthority(app, network.authority)

  if (options.reset) removeTables(data)
  openTables(data)
  if (!users.all().length) change(seed)
  gatherAll()

  await serveBucket(app, data)
  await servePages(app, resolve(options.dist))
  await app.listen({ host: network ? '0.0.0.0' : '127.0.0.1', port: Number(options.port) })
  const { port } = app.server.address() as AddressInfo
  const addresses = network ? network.names.map((name) => `https://${name}:${port}`) : [`http://127.0.0.1:${port}`]
  const authority = network?.authority && `${addresses[0]}/authority.crt`
  console.log(JSON.stringify({ address: addresses[0], addresses, authority, smsCode, resetCode }))

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, async () => {
      await app.close()
      closeTables()
    })
  }
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exit(1)
}
