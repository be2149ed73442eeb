import type { Method, Path } from '@/api/calls'
import type { OnlyDeclaredFields, RequestOf, ResultOf } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import { jsonReply, Reply } from '@service/core/http/reply'
import type { Call, Route } from '@service/core/http/router'
import type { Teacher } from '@service/school/teachers'
import { requireCardToken } from './token'

export interface CardCall extends Call {
  teacher: Teacher
}

/** A refusal whose reply has more than a code and a message: the conflict, the used-up quota. */
export class CardRefusal extends Error {
  constructor(
    readonly status: number,
    readonly body: { code: number | string; message: string; [field: string]: unknown },
  ) {
    super(body.message)
  }
}

type CardPath<M extends Method> = Extract<Path<M>, `/answer-sheet${string}`>

type Handler<M extends Method, P extends string, Result> = [P] extends [string]
  ? ((call: CardCall & RequestOf<M, P>) => Result) & OnlyDeclaredFields<M, P, Result>
  : never

/** Photos travel as text in the JSON body. */
const largestJson = 100 * 1024 * 1024

/**
 * A call of the answer-card service. What the handler returns is the whole reply; the code of a
 * thrown `Refusal` is also the HTTP status, where there is such a status.
 */
export function cardRoute<M extends Method, P extends CardPath<M>, Result extends ResultOf<M, P>>(
  method: M,
  path: P,
  handle: Handler<M, P, Result>,
): Route {
  async function answer(call: Parameters<Route['handle']>[0]) {
    try {
      const teacher = requireCardToken(call, call.token)
      return cardReply(await (handle as Route['handle'])(Object.assign(call, { teacher })))
    } catch (error) {
      if (error instanceof CardRefusal) return cardReply(error.body, error.status)
      if (!(error instanceof Refusal)) throw error
      return cardReply({ code: error.code, message: error.message }, error.code)
    }
  }
  return { method, path, largestJson, handle: answer }
}

/** This service writes ids as bare numbers, too long for a number of JavaScript. */
function cardReply(body: unknown, code = 200): Reply {
  const { headers, body: json } = jsonReply(body)
  const withNumbers = String(json).replace(/(?<=[:[,])"(\d{16,19})"(?=[,\]}])/g, '$1')
  return new Reply(withNumbers, headers, code >= 400 && code < 600 ? code : 200)
}
