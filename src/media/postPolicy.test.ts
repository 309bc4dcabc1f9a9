import { createHash, createHmac } from 'node:crypto'
import { expect, test, vi } from 'vitest'
import { getPostPolicy } from './postPolicy'

test('signs an upload in the way that the object store requires', () => {
  vi.useFakeTimers({ now: 1_700_000_000_987 })
  const credentials = { tmpSecretId: 'AKID', tmpSecretKey: 'secret', sessionToken: 'token' }
  const { policy, keyTime, signature, ak, sessionToken } = getPostPolicy(credentials)
  vi.useRealTimers()

  const text = Buffer.from(policy, 'base64').toString()
  expect(text).toBe(
    '{"expiration":"2023-11-14T22:14:20.987Z","conditions":[{"q-sign-algorithm":"sha1"},{"q-ak":"AKID"},{"q-sign-time":"1700000000;1700000060"}]}',
  )
  const mac = (key: string, value: string) => createHmac('sha1', key).update(value).digest('hex')
  expect(signature).toBe(mac(mac('secret', keyTime), createHash('sha1').update(text).digest('hex')))
  expect(ak).toBe('AKID')
  expect(sessionToken).toBe('token')
})
