/*
 * Issues signed tokens that carry a teacher's id and an expiry, and turns such a token back into
 * the teacher. Both directions sign the same text, header and payload joined by a dot, with the
 * key kept in the state.
 */
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import { defineValue } from '@service/core/state'
import { teachers, type Teacher } from '@service/school/teachers'

const validity = 2 * 60 * 60_000

const secret = defineValue(() => randomBytes(32))

const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')

const sign = ({ state }: Context, text: string) =>
  createHmac('sha256', secret(state)).update(text).digest()

/** A JSON Web Token that names the teacher. */
export function issueCardToken(context: Context, { id }: Teacher): string {
  // The clock counts milliseconds, but a JSON Web Token gives `exp` in seconds.
  const exp = Math.floor((context.clock.now() + validity) / 1000)
  const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({ sub: id, exp })}`
  return `${content}.${sign(context, content).toString('base64url')}`
}

/** The owner of a token that is genuine and still valid. */
export function requireCardToken(context: Context, token: string): Teacher {
  // Text of another shape leaves every part empty, and an empty signature fails the length check
  // below.
  const [, content = '', payload = '', signature = ''] =
    /^([\w-]+\.([\w-]+))\.([\w-]+)$/.exec(token) ?? []
  const [given, right] = [Buffer.from(signature, 'base64url'), sign(context, content)]
  // `timingSafeEqual` throws when the lengths differ, so they are compared first.
  if (given.length === right.length && timingSafeEqual(given, right)) {
    const { sub, exp } = JSON.parse(String(Buffer.from(payload, 'base64url')))
    const teacher = teachers(context.state).get(sub)
    if (teacher && exp * 1000 > context.clock.now()) return teacher
  }
  throw new Refusal(401, '凭证无效或已过期')
}
