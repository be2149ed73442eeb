import { sampleTeacher } from './school/samples'
import type { LocalServer } from './server'

interface CallOptions {
  body?: unknown
  token?: string
}

/** Calls the service as the app does, and returns the whole envelope. */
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

export type TeacherCaller = Awaited<ReturnType<typeof callAsTeacher>>

/** For tests that draw or write documents: their process starts slowly on a busy machine. */
export const timeToDraw = { timeout: 120_000 }
