import { apiHost } from '@/config/settings'
import { request } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'
import { failureCode } from './failure'

/** The body of every reply. A call yields `data`; a failed one rejects with the whole envelope. */
export interface ApiEnvelope {
  code: number
  data?: unknown
  msg?: string
}

type QueryValues = Record<string, string | number | null | undefined>

interface CallOptions {
  /** 'blob' yields the whole reply (an HttpReply) as it came. */
  replyType?: 'blob'
  /** For calls made to get a session: they say nothing about the one there is. */
  withoutSession?: boolean
}

const baseUrl = `${apiHost.replace(/\/+$/, '')}/xcx/api/`
const sessionEnded = 2001

/** The one way to call the service. Paths may begin with "/" or not. */
export const apiClient = {
  /** Ends with "/". For downloads, uploads and sockets, which build their own addresses. */
  baseUrl,

  get: <T>(path: string, { params, ...options }: CallOptions & { params?: QueryValues } = {}) =>
    call<T>('GET', apiAddress(path, params), undefined, options),

  post: <T>(path: string, body?: unknown, options?: CallOptions) =>
    call<T>('POST', apiAddress(path), body, options),

  put: <T>(path: string, body?: unknown, options?: CallOptions) =>
    call<T>('PUT', apiAddress(path), body, options),

  delete: <T>(path: string, { data, ...options }: CallOptions & { data?: unknown } = {}) =>
    call<T>('DELETE', apiAddress(path), data, options),
}

async function call<T>(
  method: 'GET' | 'POST' | 'PUT' | 'DELETE',
  url: string,
  json: unknown,
  { replyType, withoutSession }: CallOptions = {},
): Promise<T> {
  const user = useUserStore()
  const { token } = user
  const headers = { token, 'x-client-source': 'app' }
  const reply = await request({ method, url, headers, json, replyType })
  if (replyType === 'blob') return reply as T

  // A late answer to an earlier session must not end the one that has replaced it.
  if (failureCode(reply.body) === sessionEnded && !withoutSession && token === user.token) {
    void user.logout({ expired: true })
  }
  return unwrap<T>(reply.body)
}

function apiAddress(path: string, params: QueryValues = {}): string {
  const query = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value!)}`)
    .join('&')
  return baseUrl + path.replace(/^\/+/, '') + (query && `?${query}`)
}

/** The envelope's data, or a throw of whatever came instead of a success. */
export function unwrap<T>(body: unknown): T {
  const envelope = body as ApiEnvelope | undefined | null
  if (envelope?.code !== 200) throw body || new Error('The service sent an empty reply')
  return (envelope.data === undefined ? {} : envelope.data) as T
}
