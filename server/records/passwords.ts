import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { createQueue } from '../../src/utils/queue.ts'
import { refuse, refuseUnless, Refusal } from '../family.ts'
import { table } from '../tables.ts'

interface Digest {
  salt: string
  hash: string
}

interface Password extends Digest {
  userId: string
  /** Set by somebody who hasn't shown that the account's phone number is theirs. */
  isUnproven: boolean
}

const passwords = table<Password>('password', (password) => password.userId)

/** When wrong passwords came, by user. */
const misses = new Map<string, number[]>()
const mostMisses = 5
const memory = 10 * 60 * 1000

const slowDigest = promisify<string, string, number, Buffer>(scrypt)
/** Files are read on the same few threads. */
const inTurn = createQueue(2)

/** What is kept of a password: a new one, or one that is compared with that of a user. It takes long, so nobody waits for it but who asks. */
export async function digestOf(text: string, userId = ''): Promise<Digest> {
  const salt = passwords.get(userId)?.salt ?? randomBytes(16).toString('hex')
  const hash = await inTurn(() => slowDigest(text, salt, 32))
  return { salt, hash: hash.toString('hex') }
}

export function setPassword(userId: string, digest: Digest, { isUnproven = false } = {}): void {
  passwords.put({ userId, ...digest, isUnproven })
  misses.delete(userId)
}

/** Gives whether there was one to drop. */
export function dropUnprovenPassword(userId: string): boolean {
  const isThere = passwords.get(userId)?.isUnproven ?? false
  if (isThere) passwords.remove(userId)
  return isThere
}

/** After five wrong ones within ten minutes even the right one has to wait. */
export function checkPassword(userId: string, { hash }: Digest): void {
  const kept = passwords.get(userId) ?? refuse('该账号还没有密码，请使用验证码登录')
  const recent = (misses.get(userId) ?? []).filter((time) => time + memory > Date.now())
  refuseUnless(recent.length < mostMisses, '错误次数过多，请稍后再试或使用验证码登录')
  if (!timingSafeEqual(Buffer.from(hash, 'hex'), Buffer.from(kept.hash, 'hex'))) {
    misses.set(userId, [...recent, Date.now()])
    refuse('手机号或密码错误')
  }
}

/** Counts as a try to log in and tells no more than that would. */
export async function isPasswordOf(userId: string, text: string): Promise<boolean> {
  const digest = await digestOf(text, userId)
  try {
    checkPassword(userId, digest)
    return true
  } catch (error) {
    if (error instanceof Refusal) return false
    throw error
  }
}

/** What is wrong with a new password, if anything. */
export function passwordFault(text: string): string | undefined {
  if (text.length < 8) return '密码长度至少为8位'
  const classes = [/[A-Z]/, /[a-z]/, /[0-9]/, /[^A-Za-z0-9]/].filter((characters) => characters.test(text))
  if (classes.length < 3) return '密码需包含至少三种类型的字符'
}
