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
