import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { BUCKET_URL } from '@/config'

/** Temporary keys from the server for one upload. */
export interface Credentials {
  tmpSecretId: string
  tmpSecretKey: string
  sessionToken: string
}

/** How long the signed policy of an upload is valid, in seconds. The upload must start within this time. */
export const expires = 60

/** Returns the policy that the object store requires for an upload, signed with the temporary keys. */
export function getPostPolicy({ tmpSecretId: ak, tmpSecretKey, sessionToken }: Credentials) {
  const start = Date.now()
  const end = start + expires * 1000
  const signAlgorithm = 'sha1'
  const keyTime = `${Math.floor(start / 1000)};${Math.floor(end / 1000)}`
  const conditions = [{ 'q-sign-algorithm': signAlgorithm }, { 'q-ak': ak }, { 'q-sign-time': keyTime }]
  const policy = JSON.stringify({ expiration: new Date(end).toISOString(), conditions })
  const signature = sign(sign(tmpSecretKey, keyTime), bytesToHex(sha1(utf8ToBytes(policy))))
  return { host: BUCKET_URL, signAlgorithm, ak, keyTime, signature, policy: btoa(policy), sessionToken }
}

function sign(key: string, text: string): string {
  return bytesToHex(hmac(sha1, utf8ToBytes(key), utf8ToBytes(text)))
}

/** Returns the public address of a stored object. */
export function getCloudPath(key: string): string {
  return `${BUCKET_URL}/${key}`
}
