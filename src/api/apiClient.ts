import { apiHost } from '@/config/settings'
import { request, type HttpReply } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'
import type { BodyOf, Declared, Method, Path, PathNames, QueryOf, ReplyOf } from './calls'
import { failureCode } from './failure'

/** The body of every reply. A call yields `data`; a failed one rejects with the whole envelope. */
export interface ApiEnvelope {
  code: number
  data?: unknown
  msg?: string
}

type Values = Record<string, string | number | null | undefined>

interface CallOptions {
  /** For calls that need no session, such as signing in: code 2001 then signs nobody out. */
  withoutSession?: boolean
}

type PathArgs<P extends string> = [PathNames<P>] extends [never]
  ? []
  : [values: Record<PathNames<P>, string | number>]

/** A file has no envelope, so its call must ask for the whole reply. */
type OptionArgs<Call> = Call extends { reply: Blob }
  ? [options: { replyType: 'blob' }]
  : [options?: CallOptions]

type GetArgs<Call> = Call extends { query: unknown }
  ? [options: NonNullable<OptionArgs<Call>[0]> & { params: QueryOf<Call> }]
  : OptionArgs<Call>

type BodyArgs<Call> = Call extends { body: unknown }
  ? [body: BodyOf<Call>, ...OptionArgs<Call>]
  : Call extends { reply: Blob }
    ? [body: undefined, ...OptionArgs<Call>]
    : [body?: undefined, options?: CallOptions]

type DeleteArgs<Call> = Call extends { body: unknown }
  ? [options: CallOptions & { data: BodyOf<Call> }]
  : OptionArgs<Call>

type Args<M extends Method, Call> = M extends 'GET'
  ? GetArgs<Call>
  : M extends 'DELETE'
    ? DeleteArgs<Call>
    : BodyArgs<Call>

type Result<Call> = Call extends { reply: Blob } ? HttpReply<Blob> : ReplyOf<Call>

/** An undeclared path is reported as such, not as a wrong number of arguments. */
type Send<M extends Method> = <P extends `/${string}`>(
  path: [P] extends [Path<M>] ? P : Path<M>,
  ...args: [P] extends [Path<M>] ? [...PathArgs<P>, ...Args<M, Declared<M, P>>] : never[]
) => Promise<Result<Declared<M, P>>>

/** The paths that answer with a file. */
type FilePath<M extends Method> = {
  [P in Path<M>]: Declared<M, P> extends { reply: Blob } ? P : never
}[Path<M>]

const baseUrl = `${apiHost.replace(/\/+$/, '')}/xcx/api/`
const sessionEnded = 2001

/**
 * The one way to call the service; see `Calls`. The values of a path's ":name" pieces follow the
 * path, before the body or the options: `apiClient.post('/essay/:id', { id }, { name })`.
 */
export const apiClient = {
  /** Ends with "/". */
  baseUrl,

  get: sender('GET'),
  post: sender('POST'),
  put: sender('PUT'),
  delete: sender('DELETE'),

  /** The address of a file, for the download routines. */
  fileUrl: <P extends FilePath<'GET'>>(path: P, ...values: PathArgs<P>) =>
    resolvePath(path, values).url,

  /** The address and body of a file that is requested with a POST. */
  fileRequest<P extends FilePath<'POST'>>(
    path: P,
    ...args: [...PathArgs<P>, body: BodyOf<Declared<'POST', P>>]
  ) {
    const { url, rest } = resolvePath(path, args)
    return { url, body: rest[0] as object }
  },
}

type AnyOptions = CallOptions & { params?: Values; data?: unknown; replyType?: 'blob' }

function sender<M extends Method>(method: M) {
  const hasBodyArgument = method === 'POST' || method === 'PUT'

  async function send(path: string, ...args: unknown[]): Promise<unknown> {
    const { url, rest } = resolvePath(path, args)
    const options = (rest[hasBodyArgument ? 1 : 0] ?? {}) as AnyOptions
    const { params, data, replyType, withoutSession } = options
    const json = hasBodyArgument ? rest[0] : data

    const user = useUserStore()
    const { token } = user
    const headers = { token, 'x-client-source': 'app' }
    const reply = await request({ method, url: url + queryText(params), headers, json, replyType })
    if (replyType === 'blob') return reply

    // A late reply to an earlier session must not end the session that has replaced it.
    if (failureCode(reply.body) === sessionEnded && !withoutSession && token === user.token) {
      void user.logout({ expired: true })
    }
    return unwrap(reply.body)
  }

  return send as Send<M>
}

/** Takes the path's values, if it has any, off the arguments. It may begin with "/" or not. */
function resolvePath(path: string, args: unknown[]) {
  const [values, ...rest] = path.includes('/:') ? args : [{}, ...args]
  const filled = path.replace(
    /\/:(\w+)/g,
    (_, name) => `/${encodeURIComponent((values as Values)[name]!)}`,
  )
  return { url: baseUrl + filled.replace(/^\/+/, ''), rest }
}

function queryText(params: Values = {}): string {
  const query = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value!)}`)
    .join('&')
  return query && `?${query}`
}

/** The envelope's data. Throws whatever came instead of a success. */
export function unwrap(body: unknown): unknown {
  const envelope = body as ApiEnvelope | undefined | null
  if (envelope?.code !== 200) throw body || new Error('The service sent an empty reply')
  return envelope.data === undefined ? {} : envelope.data
}
