import { apiHost } from '@/config/settings'
import { request } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'
import type { BodyOf, Declared, Method, Path } from './calls'
import { failureCode, isNothingFound } from './failure'
import { fillPath, typedClient, type PathArgs, type TypedRequest } from './typedClient'

/** The body of every reply. A call yields `data`; a failed one rejects with the whole envelope. */
export interface ApiEnvelope {
  code: number
  data?: unknown
  msg?: string
}

interface CallOptions {
  /**
   * Code 2001 signs nobody out: for calls that need no session, and for pages whose waiting photos
   * the sign-in page would replace.
   */
  keepsSession?: boolean
  /** Milliseconds. */
  timeout?: number
}

/** The paths that answer with a file. */
type FilePath<M extends Method> = {
  [P in Path<M>]: Declared<M, P> extends { reply: Blob } ? P : never
}[Path<M>]

const baseUrl = `${apiHost.replace(/\/+$/, '')}/xcx/api/`
export const sessionEnded = 2001

/**
 * The one way to call the service; see `Calls`. The values of a path's ":name" pieces follow the
 * path, before the body or the options: `apiClient.post('/essay/:id', { id }, { name })`.
 */
export const apiClient = {
  /** Ends with "/". */
  baseUrl,

  ...typedClient<`/${'user' | 'system' | 'comment'}/${string}`, CallOptions>(send),

  /** The address of a file, for the download routines. */
  fileUrl: <P extends FilePath<'GET'>>(path: P, ...values: PathArgs<P>) =>
    baseUrl + fillPath(path, values).path,

  /** The address and body of a file that is requested with a POST. */
  fileRequest<P extends FilePath<'POST'>>(
    path: P,
    ...args: [...PathArgs<P>, body: BodyOf<Declared<'POST', P>>]
  ) {
    const { path: filled, rest } = fillPath(path, args)
    return { url: baseUrl + filled, body: rest[0] as object }
  },
}

async function send({ method, path, json, options }: TypedRequest<CallOptions>): Promise<unknown> {
  const { replyType, keepsSession, timeout } = options
  const user = useUserStore()
  const { token } = user
  const headers = { token, 'x-client-source': 'app' }
  const reply = await request({ method, url: baseUrl + path, headers, json, replyType, timeout })
  if (replyType === 'blob') return reply

  // A late reply to an earlier session must not end the session that has replaced it.
  if (failureCode(reply.body) === sessionEnded && !keepsSession && token === user.token) {
    void user.logout({ expired: true })
  }
  // An earlier request may have deleted the record, and its reply got lost.
  if (method === 'DELETE' && !json && isNothingFound(reply.body)) return true
  return unwrap(reply.body)
}

/** The envelope's data. Throws whatever came instead of a success. */
export function unwrap(body: unknown): unknown {
  const envelope = body as ApiEnvelope | undefined | null
  if (envelope?.code !== 200) throw body || new Error('The service sent an empty reply')
  return envelope.data === undefined ? {} : envelope.data
}
