import { typedClient, type TypedRequest } from '@/api/typedClient'
import { answerCardHost } from '@/config/settings'
import { request } from '@/platform/http'
import { jsonWithFiles } from '@/platform/pictures/jsonWithFiles'
import { parseLosslessJson } from '@/utils/losslessJson'
import { noReply, refusal, saysFailure } from './AnswerCardError'
import { dropAnswerCardToken, getAnswerCardToken, missingToken } from './answerCardToken'

/*
 * The answer-card service has a host, a token and replies of its own. Its calls are declared in
 * `Calls` as all others, with their whole path and the whole reply. Ids arrive as text, also those
 * that the service sends as numbers. A file in a body is sent as its data URL.
 */

const host = answerCardHost.replace(/\/+$/, '')

/**
 * Answer sheets of one page: any reply is a result, whatever its status; see its `code`. That of a
 * gateway has none.
 */
export const answerSheetClient = typedClient<`/answer-sheet${'' | '-scan'}/api/${string}`, object>(
  async (call) => recordOf((await send(call)).body) ?? {},
)

interface ExamCallOptions {
  /** What a success has. Unless given, any record that doesn't say that it is a failure is one. */
  needs?: 'data' | 'nothing'
}

/** Exam answer cards of several pages: a failure rejects with an `AnswerCardError`. */
export const examCardClient = typedClient<
  `/answer-sheet-exam/api/answer-card/${string}`,
  ExamCallOptions
>(async (call) => {
  const { status, body } = await send(call).catch(noReply)
  const isSuccess = status >= 200 && status < 300 && !isHiddenFailure(body, call.options.needs)
  if (!isSuccess) throw refusal(status, body)
  return body ?? {}
})

/** Some failures come with a status of success; so does the page of a gateway. */
export function isHiddenFailure(body: unknown, needs?: ExamCallOptions['needs']): boolean {
  const reply = recordOf(body)
  if (!reply) return Boolean(body) || needs !== 'nothing'
  if (reply.data) return reply.success === false
  return needs === 'data' || saysFailure(reply)
}

const recordOf = (body: unknown) =>
  body && typeof body === 'object' ? (body as Record<string, unknown>) : undefined

/** A refused token is exchanged anew, once. */
async function send(call: TypedRequest<unknown>) {
  const token = await getAnswerCardToken()
  const reply = await sendWith(token, call)
  if (reply.status !== 401) return reply
  await dropAnswerCardToken(token)
  return sendWith(await getAnswerCardToken(), call)
}

async function sendWith(token: string, { method, path, json }: TypedRequest<unknown>) {
  if (!token) throw missingToken()
  const bytes = await jsonWithFiles(json)
  const { status, body } = await request<string>({
    method,
    url: `${host}/${path}`,
    headers: { token },
    ...(bytes ? { bytes } : { json }),
    replyType: 'text',
    timeout: 120_000,
  })
  return { status, body: parsed(body) }
}

/** A reply that is no JSON, such as a gateway's, stays a text. */
function parsed(text: string): unknown {
  try {
    return parseLosslessJson(text)
  } catch {
    return text
  }
}
