import type { IncomingMessage } from 'node:http'
import type { Service } from '@service/core/service'
import { readBody, type Body } from './body'
import { Refusal } from './refusal'
import { jsonReply, Reply } from './reply'

/**
 * One request, together with the service that answers it. A route's handler also gets the declared
 * `params`, `query` and `body`; a helper names what it reads of them: `Call & WithParams<'id'>`.
 */
export interface Call extends Service, Omit<Body, 'body'> {
  /** The header as it came, unchecked. */
  token: string
}

interface RawCall extends Call, Body {
  /** Values of the path's ":name" segments. */
  params: Record<string, string>
  query: Record<string, string | undefined>
}

export interface Route {
  method: string
  path: string
  /** Runs before the body is read. It may refuse; what it returns is added to the call. */
  authenticate?(service: Service, token: string): object
  /** Bytes of a JSON body; for calls that send photos in it. */
  largestJson?: number
  handle(call: RawCall): unknown
}

/** Answers calls with the route that fits best. Throws if two routes serve the same path. */
export function createRouter(routes: Route[], service: Service) {
  refuseDuplicates(routes)
  const table = routes
    .map((entry) => ({
      ...entry,
      rank: rankOf(entry.path),
      pattern: new RegExp(`^${entry.path.replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`),
    }))
    .sort((a, b) => a.rank.localeCompare(b.rank))

  async function call(request: IncomingMessage, url: URL, path: string): Promise<Reply> {
    for (const { method, pattern, authenticate, largestJson, handle } of table) {
      const match = method === request.method && pattern.exec(path)
      if (!match) continue
      const token = String(request.headers.token)
      const caller = authenticate?.(service, token)
      const params = decodeParams(match.groups)
      const body = await readBody(request, largestJson)
      const data = await handle({
        ...service,
        ...body,
        ...caller,
        params,
        query: Object.fromEntries(url.searchParams),
        token,
      })
      return data instanceof Reply ? data : jsonReply({ code: 200, data, msg: 'success' })
    }
    throw new Refusal(404, '接口不存在')
  }

  return async (request: IncomingMessage, url: URL, path: string): Promise<Reply> => {
    try {
      return await call(request, url, path)
    } catch (error) {
      if (error instanceof Refusal) return jsonReply({ code: error.code, msg: error.message })
      // A request that the app aborted is not an error of the service.
      if (request.complete) console.error(`${request.method} ${path} failed:`, error)
      return jsonReply({ code: 500, msg: '系统错误' })
    }
  }
}

function refuseDuplicates(routes: Route[]) {
  const served = new Map<string, string>()
  for (const { method, path } of routes) {
    const shape = `${method} ${path.replace(/:\w+/g, ':')}`
    const first = served.get(shape)
    if (first) throw new Error(`${method} ${path} is served twice (also as ${first})`)
    served.set(shape, path)
  }
}

/** Sorts a literal segment before a parameter, from the left: /a/b/:id before /a/:id/c. */
const rankOf = (path: string) =>
  path
    .split('/')
    .map((segment) => (segment.startsWith(':') ? 1 : 0))
    .join('')

function decodeParams(groups: Record<string, string> = {}): Record<string, string> {
  try {
    return Object.fromEntries(
      Object.entries(groups).map(([name, value]) => [name, decodeURIComponent(value)]),
    )
  } catch {
    throw new Refusal(400, '请求地址不正确')
  }
}
