import { useUserStore } from '@/stores/modules/user'
import { AnswerCardError } from './AnswerCardError'
import { callBare } from './callBare'

declare module '@/api/calls' {
  interface Calls {
    /** The answer-card service's token for the session's teacher. */
    'POST /user/auth/fc/jwt/token': { again: 'reads'; reply: string }
  }
}

/** A token belongs to the session that it was exchanged for. */
let held: { session: string; token: Promise<string> } | undefined

/**
 * The token with which the signed-in teacher uses the answer-card service; empty when there is
 * none. Simultaneous callers share one exchange.
 */
export function getAnswerCardToken(): Promise<string> {
  const session = useUserStore().token
  if (!session) return Promise.resolve('')
  if (held?.session === session) return held.token

  const exchange = { session, token: exchangeToken(session) }
  const forget = () => void (held === exchange && (held = undefined))
  exchange.token.then((token) => token || forget(), forget)
  held = exchange
  return exchange.token
}

/** The service has refused this token. Does nothing when another one is held by now. */
export async function dropAnswerCardToken(refused: string) {
  const exchange = held
  const token = await exchange?.token.catch(() => '')
  if (token === refused && held === exchange) held = undefined
}

async function exchangeToken(session: string): Promise<string> {
  const { code, data, token, jwt } = await callBare<Record<string, unknown>>(
    'POST',
    'user/auth/fc/jwt/token',
    session,
  )
  return code === 200 ? String(data || token || jwt || '') : ''
}

export const missingToken = () => new AnswerCardError('登录凭证无效，请重新登录')
