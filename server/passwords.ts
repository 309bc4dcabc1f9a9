import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { table } from './records.ts'

interface Password {
  userId: string
  salt: string
  hash: string
}

const passwords = table<Password>('password', (password) => password.userId)

export function hasPassword(userId: string): boolean {
  return !!passwords.get(userId)
}

export function setPassword(userId: string, text: string): void {
  const salt = randomBytes(16).toString('hex')
  passwords.put({ userId, salt, hash: scryptSync(text, salt, 32).toString('hex') })
}

export function isPassword(userId: string, text: string): boolean {
  const kept = passwords.get(userId)
  return !!kept && timingSafeEqual(scryptSync(text, kept.salt, 32), Buffer.from(kept.hash, 'hex'))
}

/** What is wrong with a new password, if anything. */
export function passwordFault(text: string): string | undefined {
  if (text.length < 8) return '密码长度至少为8位'
  const classes = [/[A-Z]/, /[a-z]/, /[0-9]/, /[^A-Za-z0-9]/].filter((characters) => characters.test(text))
  if (classes.length < 3) return '密码需包含至少三种类型的字符'
}
