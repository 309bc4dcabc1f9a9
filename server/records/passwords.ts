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
  /** True if the password was set without a proof that the phone number of the account belongs to the user. */
  isUnproven: boolean
}

const passwords = table<Password>('password', (password) => password.userId)

/** The times at which a wrong password was entered, by user id, in milliseconds. */
const misses = new Map<string, number[]>()
const mostMisses = 5
const memory = 10 * 60 * 1000

const slowDigest = promisify<string, string, number, Buffer>(scrypt)
/** Computes at most two digests at the same time, because Node.js needs its other threads for reading files. */
const inTurn = createQueue(2)

/**
 * Returns the digest of a password. If the user already has a password, uses the salt of that password, so that the two digests can be
 * compared.
 */
export async function digestOf(text: string, userId = ''): Promise<Digest> {
  const salt = passwords.get(userId)?.salt ?? randomBytes(16).toString('hex')
  const hash = await inTurn(() => slowDigest(text, salt, 32))
  return { salt, hash: hash.toString('hex') }
}

export function setPassword(userId: string, digest: Digest, { isUnproven = false } = {}): void {
  passwords.put({ userId, ...digest, isUnproven })
  misses.delete(userId)
}

/** Deletes the password of an account if it was set without a proof of the phone number. Returns true if a password was deleted. */
export function dropUnprovenPassword(userId: string): boolean {
  const isThere = passwords.get(userId)?.isUnproven ?? false
  if (isThere) passwords.remove(userId)
  return isThere
}

/** Refuses a wrong password. After five wrong passwords within ten minutes, refuses the right password, too. */
export function checkPassword(userId: string, { hash }: Digest): void {
  const kept = passwords.get(userId) ?? refuse('该账号还没有密码，请使用验证码登录')
  const recent = (misses.get(userId) ?? []).filter((time) => time + memory > Date.now())
  refuseUnless(recent.length < mostMisses, '错误次数过多，请稍后再试或使用验证码登录')
  if (!timingSafeEqual(Buffer.from(hash, 'hex'), Buffer.from(kept.hash, 'hex'))) {
    misses.set(userId, [...recent, Date.now()])
    refuse('手机号或密码错误')
  }
}

/** Returns true if `checkPassword` accepts the password. A wrong one counts as a failed login, so that nobody can try many passwords. */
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

/** Returns an error message if a new password is too simple, otherwise undefined. */
export function passwordFault(text: string): string | undefined {
  if (text.length < 8) return '密码长度至少为8位'
  const classes = [/[A-Z]/, /[a-z]/, /[0-9]/, /[^A-Za-z0-9]/].filter((characters) => characters.test(text))
  if (classes.length < 3) return '密码需包含至少三种类型的字符'
}
