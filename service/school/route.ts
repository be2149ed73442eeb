import type { Method, Path } from '@/api/calls'
import type { OnlyDeclaredFields, RequestOf, ResultOf } from '@service/core/http/declaredCalls'
import type { Call, Route } from '@service/core/http/router'
import { requireSession, type Session } from './sessions'
import type { Teacher } from './teachers'

export interface TeacherCall extends Call {
  teacher: Teacher
  session: Session
}

/**
 * The condition is always true. It makes the compiler look up the declaration before it types the
 * handler, so that literals in a reply (`true`, 'Uploaded') are not widened.
 */
type Handler<Base, M extends Method, P extends string, Result> = [P] extends [string]
  ? ((call: Base & RequestOf<M, P>) => Result) & OnlyDeclaredFields<M, P, Result>
  : never

/**
 * A call of a signed-in teacher, as declared in src/api. What the handler returns becomes the
 * envelope's `data`; a `Reply` goes out as it is; a thrown `Refusal` becomes the envelope's `code`
 * and `msg`.
 */
export function route<M extends Method, P extends Path<M>, Result extends ResultOf<M, P>>(
  method: M,
  path: P,
  handle: Handler<TeacherCall, M, P, Result>,
): Route {
  return { method, path, authenticate: requireSession, handle: handle as Route['handle'] }
}

/** A call that works without a session: a token sent along does no harm, even an expired one. */
export function openRoute<M extends Method, P extends Path<M>, Result extends ResultOf<M, P>>(
  method: M,
  path: P,
  handle: Handler<Call, M, P, Result>,
): Route {
  return { method, path, handle: handle as Route['handle'] }
}
