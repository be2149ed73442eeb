import { createHash } from 'node:crypto'
import { minute } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import { defineValue, type State } from '@service/core/state'
import { teachers } from '@service/school/teachers'

const fiveMinutes = 5 * minute

const usedCodes = defineValue(() => new Set<string>())

/** WeChat identities that a code has verified and that wait for a phone number: openId to unionId. */
export const verifiedWeChatIds = defineValue(() => new Map<string, string>())

/** Exchanges the code of a WeChat authorisation for the ids of that WeChat account. */
export const redeemWeChatCode = (state: State, code: string) =>
  idsOf(takeAccount(state, 'wx', code))

/** Exchanges the code of a phone-number authorisation for that account's number. */
export function redeemPhoneCode(state: State, code: string): string {
  const account = takeAccount(state, 'phone', code)
  const { unionId } = idsOf(account)
  const teacher = teachers(state).find(({ wechat }) => wechat?.unionId === unionId)
  if (teacher?.phone) return teacher.phone
  const digits = createHash('sha256').update(`phone ${account}`).digest().readUInt32BE() % 1e8
  return `139${String(digits).padStart(8, '0')}`
}

/**
 * The app's platform layer simulates WeChat and makes codes
 * "<kind>.<account>.<milliseconds>.<random>". Each is valid once, for five minutes.
 */
function takeAccount(state: State, kind: 'wx' | 'phone', code: string): string {
  const [, foundKind, account, madeAt] = /^(\w+)\.([\w-]+)\.(\d+)\.\w+$/.exec(code) ?? []
  // The code has the phone's time, so it is compared with real time, not the service's clock.
  const age = Math.abs(Date.now() - Number(madeAt))
  if (foundKind !== kind || age > fiveMinutes || usedCodes(state).has(code)) {
    throw new Refusal(1001, '微信授权已失效，请重新授权')
  }
  usedCodes(state).add(code)
  return account
}

const idsOf = (account: string) => ({
  openId: `o${fingerprint('open', account)}`,
  unionId: `u${fingerprint('union', account)}`,
})

function fingerprint(kind: string, account: string): string {
  return createHash('sha256').update(`${kind} ${account}`).digest('base64url').slice(0, 27)
}
