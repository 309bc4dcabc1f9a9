import { X509Certificate } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { createSecureContext } from 'node:tls'
import type { FastifyInstance } from 'fastify'

interface Certificate {
  key: string
  cert: string
  /** The certificate of the authority that has signed `cert`. Only set if `cert` is self-made. */
  authority?: string
}

/** The names or IP addresses of this machine in the local network, and its certificate. */
export interface Network extends Certificate {
  names: string[]
}

/**
 * Returns the machine's addresses and a certificate: the given one or a self-made one. A certificate is needed because phones allow the
 * camera, the microphone and the location only for HTTPS pages.
 */
export async function joinNetwork(data: string, files: { cert?: string; key?: string }): Promise<Network> {
  const found = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? [])
  const outward = found.filter(({ family, internal }) => family === 'IPv4' && !internal).map(({ address }) => address)
  const names = outward.length ? outward : ['127.0.0.1']
  if (!files.cert || !files.key) return { names, ...(await ownCertificate(data, names)) }

  const [cert, key] = [readFileSync(files.cert, 'utf8'), readFileSync(files.key, 'utf8')]
  try {
    createSecureContext({ cert, key })
  } catch (cause) {
    throw new Error(`${files.cert} and ${files.key} aren't a certificate and its key, both in PEM form and without a password`, { cause })
  }
  const certified = /DNS:([^*,]+)/.exec(new X509Certificate(cert).subjectAltName ?? '')?.[1]
  return { names: certified ? [certified] : names, cert, key }
}

/** How long a self-made certificate is valid, in milliseconds. iPhones reject certificates that are valid for more than 825 days. */
const longest = 800 * 24 * 3600_000

/**
 * Returns the self-made certificate for the machine's address. The certificate is stored, so that users don't have to accept a new one
 * after each start.
 *
 * Users can safely trust the authority on their phones, because its private key isn't stored.
 */
async function ownCertificate(data: string, names: string[]): Promise<Certificate> {
  const [name = ''] = names
  const file = join(data, `certificate-${name}.json`)
  const kept = existsSync(file) ? (JSON.parse(readFileSync(file, 'utf8')) as Certificate) : undefined
  if (kept && Date.parse(new X509Certificate(kept.cert).validTo) > Date.now()) return kept

  const { generate } = await import('selfsigned')
  // Valid since yesterday, because the clock of a phone may be slow.
  const notBeforeDate = new Date(Date.now() - 24 * 3600_000)
  const common = { keyType: 'ec', algorithm: 'sha256', notBeforeDate, notAfterDate: new Date(notBeforeDate.getTime() + longest) } as const
  const authority = await generate([{ name: 'commonName', value: `Lumeko ${name}` }], {
    ...common,
    extensions: [
      { name: 'basicConstraints', cA: true, critical: true },
      { name: 'keyUsage', keyCertSign: true, critical: true },
    ],
  })
  const own = await generate([{ name: 'commonName', value: name }], {
    ...common,
    ca: { key: authority.private, cert: authority.cert },
    extensions: [
      { name: 'basicConstraints', cA: false, critical: true },
      { name: 'keyUsage', digitalSignature: true, critical: true },
      { name: 'extKeyUsage', serverAuth: true },
      { name: 'subjectAltName', altNames: [...names, '127.0.0.1'].map((ip) => ({ type: 7, ip })) },
    ],
  })
  const made = { key: own.private, cert: own.cert, authority: authority.cert }
  mkdirSync(data, { recursive: true })
  // Written to a temporary file first. Otherwise, if the disk is full, an incomplete file would remain and later starts would fail.
  writeFileSync(`${file}.new`, JSON.stringify(made), { mode: 0o600 })
  renameSync(`${file}.new`, file)
  return made
}

/** Lets users install the authority's certificate on their phones. Without it, iPhones don't open a WebSocket to this server. */
export function serveAuthority(app: FastifyInstance, authority: string): void {
  app.get('/authority.crt', (_request, reply) => reply.type('application/x-x509-ca-cert').send(new X509Certificate(authority).raw))
}
