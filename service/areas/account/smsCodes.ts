import { randomInt } from 'node:crypto'
import { minute } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Service } from '@service/core/service'
import { defineTable } from '@service/core/tables'

interface SmsCode {
  code: string
  expireTime: number
  wrongTries: number
}

/** By phone number, which may have no account yet. */
export const smsCodes = defineTable<SmsCode>({ belongsTo: 'nobody' })

/** By phone number: the times of the recent requests for a code. */
export const smsRequests = defineTable<number[]>({ belongsTo: 'nobody' })

/** More than the app's countdown allows, so only a runaway loop reaches this limit. */
const codesPerMinute = 5
const triesPerCode = 5

export function checkPhone(phone: string): string {
  if (!/^1[3-9]\d{9}$/.test(phone)) throw new Refusal(400, '手机号格式不正确')
  return phone
}

export function sendSmsCode({ state, clock, announceCode }: Service, phone: string) {
  const now = clock.now()
  const recent = (smsRequests(state).get(phone) ?? []).filter((time) => time > now - minute)
  if (recent.length >= codesPerMinute) throw new Refusal(1003, '您的操作太过频繁，请稍候重试')
  smsRequests(state).set(phone, [...recent, now])

  const code = String(randomInt(10_000)).padStart(4, '0')
  smsCodes(state).set(phone, { code, expireTime: now + 5 * minute, wrongTries: 0 })
  announceCode(phone, code)
}

/** Accepts the latest code of the number, once. */
export function takeSmsCode({ state, clock }: Service, phone: string, code: string) {
  const sent = smsCodes(state).get(phone)
  if (!sent || sent.expireTime <= clock.now()) throw new Refusal(1001, '验证码已失效，请重新获取')
  if (sent.code !== code) {
    if (++sent.wrongTries >= triesPerCode) smsCodes(state).delete(phone)
    throw new Refusal(1001, '验证码错误')
  }
  smsCodes(state).delete(phone)
}
