import { randomInt } from 'node:crypto'
import { Refusal } from '@service/core/http/router'
import type { Service } from '@service/server'

const minute = 60_000
/** More than the app's own countdown allows, so that only a runaway loop meets it. */
const codesPerMinute = 5
const triesPerCode = 5

export function checkPhone(phone: string): string {
  if (!/^1[3-9]\d{9}$/.test(phone)) throw new Refusal(400, '手机号格式不正确')
  return phone
}

export function sendSmsCode({ state, clock, announceCode }: Service, phone: string) {
  const now = clock.now()
  const recent = (state.smsRequests.get(phone) ?? []).filter((time) => time > now - minute)
  if (recent.length >= codesPerMinute) throw new Refusal(1003, '您的操作太过频繁，请稍候重试')
  state.smsRequests.set(phone, [...recent, now])

  const code = String(randomInt(10_000)).padStart(4, '0')
  state.smsCodes.set(phone, { code, expireTime: now + 5 * minute, wrongTries: 0 })
  announceCode(phone, code)
}

/** Passes once for the code last sent to the number. */
export function takeSmsCode({ state, clock }: Service, phone: string, code: string) {
  const sent = state.smsCodes.get(phone)
  if (!sent || sent.expireTime <= clock.now()) throw new Refusal(1001, '验证码已失效，请重新获取')
  if (sent.code !== code) {
    if (++sent.wrongTries >= triesPerCode) state.smsCodes.delete(phone)
    throw new Refusal(1001, '验证码错误')
  }
  state.smsCodes.delete(phone)
}
