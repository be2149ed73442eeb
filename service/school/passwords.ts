import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

/** A low cost, as each test signs in: the passwords never leave the memory of this service. */
const cost = 1024

export function hashPassword(password: string, salt = randomBytes(16).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32, { cost }).toString('hex')}`
}

export function matchesPassword(password: string, stored: string): boolean {
  if (!stored) return false
  return timingSafeEqual(
    Buffer.from(hashPassword(password, stored.split(':')[0])),
    Buffer.from(stored),
  )
}
