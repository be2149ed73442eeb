import { afterAll } from 'vitest'
import { newTeacher, sampleTeacher } from './school/samples'
import { startServer, type LocalServer, type ServerOptions } from './server'

interface CallOptions {
  body?: unknown
  token?: string
}

/** Calls the service as the app does, and returns the whole envelope. */
export function callService(server: LocalServer) {
  return async (method: string, path: string, { body, token = '' }: CallOptions = {}) => {
    const reply = await fetch(server.urlOf(`/xcx/api${path}`), {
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

/**
 * One service for all tests of a file; await it at the file's top level. `call` is signed in as the
 * sample teacher, `colleague` as a teacher who shares no class with her.
 */
export async function startTestService(options?: ServerOptions) {
  const server = await startServer(options)
  afterAll(() => server.close())
  const [call, colleague] = await Promise.all([
    callAsTeacher(server),
    callAsTeacher(server, newTeacher),
  ])
  return { server, call, colleague }
}

/** For tests that draw or write documents: their process starts slowly on a busy machine. */
export const timeToDraw = { timeout: 120_000 }
