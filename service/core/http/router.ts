import type { IncomingMessage } from 'node:http'
import type { Method, Path } from '@/api/calls'
import type { Service } from '@service/server'
import type { Session, Teacher } from '@service/state'
import { readBody, type Body } from './body'
import type { OnlyDeclaredFields, RequestOf, ResultOf } from './declaredCalls'
import { jsonReply, Reply } from './reply'

/** One request, with everything behind the service at hand. */
export interface Call extends Service, Body {
  /** Values of the path's ":name" pieces. */
  params: Record<string, string>
  query: Record<string, string | undefined>
  /** This service's own address, for links to its files. */
  origin: string
  /** As it came: look at it with `sessionOf`. */
  token: string
}

export interface TeacherCall extends Call {
  teacher: Teacher
  session: Session
}

export interface Route {
  method: string
  path: string
  needsSession: boolean
  handle(call: TeacherCall): unknown
}

type Handler<Context, M extends Method, P extends string, Result> = ((
  call: Omit<Context, 'params' | 'query' | 'body'> & RequestOf<M, P>,
) => Result) &
  OnlyDeclaredFields<M, P, Result>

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
  return { method, path, needsSession: true, handle: handle as Route['handle'] }
}

/** A call that works without a session: a token sent along does no harm, even an expired one. */
export function openRoute<M extends Method, P extends Path<M>, Result extends ResultOf<M, P>>(
  method: M,
  path: P,
  handle: Handler<Call, M, P, Result>,
): Route {
  return { method, path, needsSession: false, handle: handle as Route['handle'] }
}

export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

/** Answers calls with the first route that fits. */
export function createRouter(routes: Route[], service: Service) {
  const table = routes.map((entry) => ({
    ...entry,
    pattern: new RegExp(`^${entry.path.replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`),
  }))

  async function call(request: IncomingMessage, url: URL, path: string): Promise<Reply> {
    for (const { method, pattern, needsSession, handle } of table) {
      const match = method === request.method && pattern.exec(path)
      if (!match) continue
      const token = String(request.headers.token)
      const signedIn = needsSession ? sessionOf(service, token) : undefined
      if (needsSession && !signedIn) throw new Refusal(2001, '登录已过期，请重新登录')
      const params = decodeParams(match.groups)
      const body = await readBody(request)
      const data = await handle({
        ...service,
        ...body,
        ...signedIn,
        params,
        query: Object.fromEntries(url.searchParams),
        origin: url.origin,
        token,
      } as TeacherCall)
      return data instanceof Reply ? data : jsonReply({ code: 200, data, msg: 'success' })
    }
    throw new Refusal(404, '接口不存在')
  }

  return async (request: IncomingMessage, url: URL, path: string): Promise<Reply> => {
    try {
      return await call(request, url, path)
    } catch (error) {
      if (error instanceof Refusal) return jsonReply({ code: error.code, msg: error.message })
      // An app that went away in the middle of its request is no fault of the service.
      if (request.complete) console.error(`${request.method} ${path} failed:`, error)
      return jsonReply({ code: 500, msg: '系统错误' })
    }
  }
}

/** Whose token it is; nothing when the session has ended. */
export function sessionOf({ state, clock }: Service, token: string) {
  const session = state.sessions.get(token)
  const teacher = session && state.teachers.get(session.teacherId)
  return teacher && session.expireTime > clock.now() ? { teacher, session } : undefined
}

function decodeParams(groups: Record<string, string> = {}): Record<string, string> {
  try {
    return Object.fromEntries(
      Object.entries(groups).map(([name, value]) => [name, decodeURIComponent(value)]),
    )
  } catch {
    throw new Refusal(400, '请求地址不正确')
  }
}
