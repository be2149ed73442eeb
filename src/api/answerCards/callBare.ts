import { apiClient } from '@/api/apiClient'
import { request } from '@/platform/http'
import { noReply, refusal } from './AnswerCardError'

/**
 * A call of the API whose reply may lack the envelope, with the session's token. It never ends the
 * session: the sign-in page would replace a scanner whose photos are still waiting.
 */
export async function callBare<Reply>(
  method: 'GET' | 'POST',
  path: string,
  session: string,
): Promise<Partial<Reply>> {
  const { status, body } = await request<Partial<Reply> | undefined>({
    method,
    url: apiClient.baseUrl + path,
    headers: { token: session },
    json: method === 'POST' ? {} : undefined,
    timeout: 10_000,
  }).catch(noReply)
  if (status < 200 || status > 299) throw refusal(status, body)
  return body ?? {}
}
