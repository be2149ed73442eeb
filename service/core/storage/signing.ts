import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import type { OssPostPolicy, OssPresignedUrl } from '@/api/upload/storage'
import type { Call } from '@service/core/http/router'
import type { Context } from '@service/core/service'
import { defineValue } from '@service/core/state'
import { newKey, pathOf, typeOf } from '.'

/** Long enough for several tries on a slow network. */
const validity = 30 * 60_000

/** Signs upload forms and addresses; every running service has its own. */
const secret = defineValue(() => randomBytes(32))

/** The fields that a signed form must send unchanged, and when it expires. */
interface Policy {
  expiration: number
  fields: Record<string, string>
}

/** A form that stores one file under a key of the service's choice. */
export function signForm(call: Pick<Call, 'state' | 'clock' | 'urlOf'>, suffix: string) {
  const now = call.clock.now()
  const keyValue = newKey(suffix)
  const credential = {
    x_oss_signature_version: 'HMAC-SHA256',
    x_oss_credential: randomBytes(12).toString('hex'),
    x_oss_date: new Date(now).toISOString(),
    security_token: randomBytes(24).toString('hex'),
  }
  const policy = encode({
    expiration: now + validity,
    fields: {
      key: keyValue,
      'x-oss-signature-version': credential.x_oss_signature_version,
      'x-oss-credential': credential.x_oss_credential,
      'x-oss-date': credential.x_oss_date,
      'x-oss-security-token': credential.security_token,
    },
  })
  return {
    keyValue,
    uploadUrl: call.urlOf(pathOf('')),
    fileUrl: call.urlOf(pathOf(keyValue)),
    signature: { ...credential, policy, signature: sign(call, policy) },
  } satisfies OssPostPolicy
}

/** The storage key of a posted form; undefined when it is forged, changed or expired. */
export function checkForm(service: Context, form: FormData): string | undefined {
  const policy = String(form.get('policy'))
  if (!isSigned(service, policy, form.get('x-oss-signature'))) return undefined
  const { expiration, fields } = decode(policy)
  const isUnchanged = Object.entries(fields).every(([name, value]) => form.get(name) === value)
  return isUnchanged && expiration > service.clock.now() ? fields.key : undefined
}

/** A signed address for uploading one file with PUT. */
export function signPut(
  call: Pick<Call, 'state' | 'clock' | 'urlOf'>,
  suffix: string,
): OssPresignedUrl {
  const key = newKey(suffix)
  const expires = String(call.clock.now() + validity)
  const signature = sign(call, `PUT ${key} ${expires}`)
  const fileUrl = call.urlOf(pathOf(key))
  return {
    uploadUrl: `${fileUrl}?${new URLSearchParams({ expires, signature })}`,
    contentType: typeOf(key),
    fileUrl,
  }
}

export function checkPut(service: Context, key: string, query: URLSearchParams, type?: string) {
  const expires = query.get('expires')
  return (
    isSigned(service, `PUT ${key} ${expires}`, query.get('signature')) &&
    Number(expires) > service.clock.now() &&
    type === typeOf(key)
  )
}

const encode = (policy: Policy) => Buffer.from(JSON.stringify(policy)).toString('base64')

const decode = (policy: string): Policy => JSON.parse(String(Buffer.from(policy, 'base64')))

const sign = ({ state }: Context, text: string) =>
  createHmac('sha256', secret(state)).update(text).digest('hex')

function isSigned(service: Context, text: string, signature: unknown): boolean {
  const given = Buffer.from(String(signature))
  const right = Buffer.from(sign(service, text))
  return given.length === right.length && timingSafeEqual(given, right)
}
