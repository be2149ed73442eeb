import type { HttpReply } from '@/platform/http'
import { sendOnce, type Doubt } from './sendOnce'
import type { BodyOf, Declared, Method, Path, PathNames, QueryOf, ReplyOf } from './calls'

type Values = Record<string, string | number | null | undefined>

export type PathArgs<P extends string> = [PathNames<P>] extends [never]
  ? []
  : [values: Record<PathNames<P>, string | number>]

/** A file has no envelope, so its call must ask for the whole reply. */
type OptionArgs<Call, Options> = Call extends { reply: Blob }
  ? [options: { replyType: 'blob' }]
  : Call extends { again: 'adds' }
    ? [options: Options & { ifLost: Doubt }]
    : [options?: Options & { ifLost?: LostChange<Call> }]

type LostChange<Call> = Call extends { again: 'same' }
  ? 'reload'
  : Call extends { again: 'refused' }
    ? 'reload' | null
    : null

type GetArgs<Call, Options> = Call extends { query: unknown }
  ? [options: NonNullable<OptionArgs<Call, Options>[0]> & { params: QueryOf<Call> }]
  : OptionArgs<Call, Options>

type BodyArgs<Call, Options> = Call extends { body: unknown }
  ? [body: BodyOf<Call>, ...OptionArgs<Call, Options>]
  : Call extends { reply: Blob } | { again: 'adds' }
    ? [body: undefined, ...OptionArgs<Call, Options>]
    : [body?: undefined, ...options: OptionArgs<Call, Options>]

type DeleteArgs<Call, Options> = Call extends { body: unknown }
  ? [options: Options & { data: BodyOf<Call> }]
  : OptionArgs<Call, Options>

type Args<M extends Method, Call, Options> = M extends 'GET'
  ? GetArgs<Call, Options>
  : M extends 'DELETE'
    ? DeleteArgs<Call, Options>
    : BodyArgs<Call, Options>

type Result<Call> = Call extends { reply: Blob } ? HttpReply<Blob> : ReplyOf<Call>

/** An undeclared path is reported as such, not as a wrong number of arguments. */
type Send<M extends Method, Paths extends string, Options> = <P extends `/${string}`>(
  path: [P] extends [Paths] ? P : Paths,
  ...args: [P] extends [Paths] ? [...PathArgs<P>, ...Args<M, Declared<M, P>, Options>] : never[]
) => Promise<Result<Declared<M, P>>>

interface TypedClient<Service extends string, Options> {
  get: Send<'GET', Extract<Path<'GET'>, Service>, Options>
  post: Send<'POST', Extract<Path<'POST'>, Service>, Options>
  put: Send<'PUT', Extract<Path<'PUT'>, Service>, Options>
  delete: Send<'DELETE', Extract<Path<'DELETE'>, Service>, Options>
}

export interface TypedRequest<Options> {
  method: Method
  /** Without a slash in front; its values are filled in and its query is appended. */
  path: string
  json: unknown
  options: Partial<Options> & { replyType?: 'blob' }
}

/**
 * A client for the declared calls whose paths fit `Service`. The values of a path's ":name" pieces
 * follow the path, before the body or the options.
 */
export function typedClient<Service extends string, Options>(
  perform: (request: TypedRequest<Options>) => Promise<unknown>,
) {
  type AnyOptions = TypedRequest<Options>['options'] & {
    ifLost?: Doubt | 'reload'
    params?: Values
    data?: unknown
  }

  const sender = (method: Method) => {
    const hasBodyArgument = method === 'POST' || method === 'PUT'
    return async (path: string, ...args: unknown[]) => {
      const { path: filled, rest } = fillPath(path, args)
      const options = (rest[hasBodyArgument ? 1 : 0] ?? {}) as AnyOptions
      // These always change something, and the same again when they are repeated.
      const isChange = method === 'PUT' || method === 'DELETE'
      const { ifLost = isChange ? 'reload' : undefined } = options
      const json = hasBodyArgument ? rest[0] : options.data
      const request = { method, path: filled + queryText(options.params), json, options }
      const send = () => perform(request)
      return ifLost === undefined ? send() : sendOnce(request, ifLost, send)
    }
  }
  const client: unknown = {
    get: sender('GET'),
    post: sender('POST'),
    put: sender('PUT'),
    delete: sender('DELETE'),
  }
  return client as TypedClient<Service, Options>
}

/** Takes the path's values, if it has any, off the arguments. It may begin with "/" or not. */
export function fillPath(path: string, args: unknown[]) {
  const [values, ...rest] = path.includes('/:') ? args : [{}, ...args]
  const filled = path.replace(
    /\/:(\w+)/g,
    (_, name) => `/${encodeURIComponent((values as Values)[name]!)}`,
  )
  return { path: filled.replace(/^\/+/, ''), rest }
}

function queryText(params: Values = {}): string {
  const query = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value!)}`)
    .join('&')
  return query && `?${query}`
}
