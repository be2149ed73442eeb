import { createHash } from 'node:crypto'
import { Refusal } from '../http/router'
import type { State } from '../state'

const fiveMinutes = 5 * 60_000

/**
 * Trades the code of a WeChat authorisation for the ids of that WeChat account. The app's platform
 * layer plays the phone's WeChat and makes codes "wx.<account>.<milliseconds>.<random>".
 */
export function redeemWeChatCode(state: State, code: string) {
  const [, account, madeAt] = /^wx\.([\w-]+)\.(\d+)\.\w+$/.exec(code) ?? []
  // The time in the code is the phone's, so it is held against real time, not the service's clock.
  const age = Math.abs(Date.now() - Number(madeAt))
  if (!account || age > fiveMinutes || state.usedWeChatCodes.has(code)) {
    throw new Refusal(1001, '微信授权已失效，请重新授权')
  }
  state.usedWeChatCodes.add(code)
  return {
    openId: `o${fingerprint('open', account)}`,
    unionId: `u${fingerprint('union', account)}`,
  }
}

function fingerprint(kind: string, account: string): string {
  return createHash('sha256').update(`${kind} ${account}`).digest('base64url').slice(0, 27)
}
