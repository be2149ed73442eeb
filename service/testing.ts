import { sampleTeacher } from './school/samples'
import type { LocalServer } from './server'

interface CallOptions {
  body?: unknown
  token?: string
}

/** Calls the service as the app does and gives back the whole envelope. */
export function callService(server: LocalServer) {
  return async (method: string, path: string, { body, token = '' }: CallOptions = {}) => {
    const reply = await fetch(`${server.url}/xcx/api${path}`, {
      method,
      headers: { token, 'content-type': 'application/json' },
      body: body === undefined ? undefined : JSON.stringify(body),
    })
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    return (await reply.json()) as { code: number; msg?: string; data?: any }
  }
}

export type CallService = ReturnType<typeof callService>

/** The same for a teacher who has signed in. */
export async function callAsTeacher(server: LocalServer, { phone, password } = sampleTeacher) {
  const call = callService(server)
  const { data } = await call('POST', '/user/auth/login/password', { body: { phone, password } })
  return (method: string, path: string, body?: unknown) =>
    call(method, path, { body, token: data.token })
}

/** For tests that draw or write documents: on a busy machine it takes a while until that starts. */
export const timeToDraw = { timeout: 120_000 }
