import { createHash } from 'node:crypto'
import { readdirSync } from 'node:fs'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { sign as salt } from '../src/config.ts'
import { withHost, withoutHost } from './addresses.ts'
import { inputOf, readJson, Refusal, refuse, type Call, type Family } from './family.ts'
import { userOfToken } from './records/sessions.ts'
import { change } from './tables.ts'

/** The requests to `families/` that are accepted without a signature. */
const unsigned = new Set(['main/advertInfo/getStartImg', 'main/sysFileUpload/upload', 'mall/payInfo/notify', 'main/userWallet/notify'])
/**
 * The payment requests, whose responses have another format: a successful response contains only the data, without `retCode` and `retDesc`,
 * and a refusal has the HTTP status 400.
 */
const bare = new Set(['mall/payInfo/pay', 'mall/payInfo/notify', 'main/userWallet/recharge', 'main/userWallet/notify'])

/** Serves the three APIs. Each synchronous handler runs in a transaction. */
export async function serveApis(app: FastifyInstance): Promise<void> {
  const answers = await loadFamilies()

  app.route<{ Params: { '*': string } }>({
    method: ['GET', 'POST'],
    url: '/api/*',
    async handler(request, reply) {
      const path = request.params['*']
      const answer = answers.get(path) ?? refuse('该功能暂未开放')
      const call = readCall(request, path)
      const data = await change(() => answer(call))
      const sent = bare.has(path) ? data : { retCode: '000000', retDesc: '', data }
      return reply.type('application/json').send(withHost(JSON.stringify(sent), hostOf(request)))
    },
    errorHandler(error, request, reply) {
      if (error instanceof Refusal) return reply.code(bare.has(request.params['*']) ? error.statusCode : 200).send({ retCode: error.code, retDesc: error.message })
      const { statusCode = 500 } = error
      if (statusCode < 500) return reply.send({ retCode: '100001', retDesc: statusCode === 413 ? '内容过大，无法提交' : '请求格式有误' })
      return reply.code(500).send({ retCode: '100500', retDesc: '服务器开小差了，请稍后再试' })
    },
  })
}

/** Loads all handlers. The path of a file is also the path of its requests: `families/im/userGroup.ts` handles "/api/im/userGroup/...". */
async function loadFamilies(): Promise<Map<string, Family[string]>> {
  const folder = new URL('families/', import.meta.url)
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => /^\w+\/\w+\.ts$/.test(file))
  const families = await Promise.all(
    files.map(async (file) => {
      const { default: family } = (await import(new URL(file, folder).href)) as { default: Family }
      return Object.entries(family).map(([path, answer]) => [`${file.replace('.ts', '')}/${path}`, answer] as const)
    }),
  )
  return new Map(families.flat())
}

function readCall(request: FastifyRequest, path: string): Call {
  const isGet = request.method === 'GET'
  const query = [...new URL(request.url, 'http://host').searchParams]
  const body = typeof request.body === 'string' ? request.body : ''
  const header = (name: string) => String(request.headers[name] ?? '')

  const signedText = isGet ? query.filter(([name]) => name !== 'sign').map((pair) => pair.join('=')).join('&') : body
  const find = (name: string) => (isGet ? (query.find(([field]) => field === name)?.[1] ?? '') : header(name))
  if (!unsigned.has(path) && find('sign') !== createHash('md5').update(signedText + salt + find('req-time')).digest('hex')) refuse('请求签名有误')

  const token = find('token')
  const userId = userOfToken(token)
  return {
    input: inputOf(body ? readJson(withoutHost(body, hostOf(request))) : (request.body ?? Object.fromEntries(query))),
    token,
    host: hostOf(request),
    visitorId: userId,
    get userId() {
      if (!userId) throw new Refusal('登录已失效，请重新登录', '12580')
      return userId
    },
  }
}

function hostOf(request: FastifyRequest): string {
  return `${request.protocol}://${request.host}`
}
