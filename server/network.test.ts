// @vitest-environment node
import { X509Certificate } from 'node:crypto'
import { existsSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { generate } from 'selfsigned'
import { afterAll, expect, test, vi } from 'vitest'
import { joinNetwork } from './network.ts'
import { removeTables } from './tables.ts'
import { newFolder } from './testing.ts'

const data = newFolder()
afterAll(() => rmSync(data, { recursive: true }))

test('the certificate survives a reset of the data and is replaced after it expires', async () => {
  const first = await joinNetwork(data, {})
  const { names, cert, authority = '' } = first
  const proof = new X509Certificate(cert)
  expect(proof.verify(new X509Certificate(authority).publicKey)).toBe(true)
  expect(names.map((name) => proof.checkIP(name))).toEqual(names)

  writeFileSync(join(data, 'world.db'), '')
  removeTables(data)
  expect(existsSync(join(data, 'world.db'))).toBe(false)
  expect(await joinNetwork(data, {})).toEqual(first)
  vi.spyOn(Date, 'now').mockReturnValue(Date.parse(proof.validTo) + 1)
  expect((await joinNetwork(data, {})).cert).not.toBe(cert)
})

test('the host name comes from the given certificate', async () => {
  const altNames = ['*.example.com', 'cats.example.com'].map((value) => ({ type: 2 as const, value }))
  const real = await generate([{ name: 'commonName', value: 'example.com' }], { keyType: 'ec', algorithm: 'sha256', extensions: [{ name: 'subjectAltName', altNames }] })
  const files = { cert: join(data, 'cert.pem'), key: join(data, 'key.pem') }
  writeFileSync(files.cert, real.cert)
  writeFileSync(files.key, real.private)
  expect(await joinNetwork(data, files)).toEqual({ names: ['cats.example.com'], cert: real.cert, key: real.private })
  await expect(joinNetwork(data, { ...files, key: files.cert })).rejects.toThrow(files.cert)
})
