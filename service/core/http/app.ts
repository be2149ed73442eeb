import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { fileURLToPath } from 'node:url'
import { readBuiltApp } from './builtApp'
import { textReply } from './reply'
import { send } from './send'

/** Serves the app's files: every request that is not for the service. */
export interface App {
  answer(request: IncomingMessage, response: ServerResponse): void
  close(): Promise<void>
}

const root = fileURLToPath(new URL('../../..', import.meta.url))

export async function openApp(
  kind: 'development' | 'built' | 'none',
  server: Server,
): Promise<App> {
  if (kind === 'development') return openSources(server)
  const read = kind === 'built' ? await readBuiltApp(`${root}dist`) : undefined
  return {
    answer: (request, response) =>
      send(response, read?.(request) ?? textReply('Not found', 404), request),
    close: async () => {},
  }
}

/** Serves the sources with Vite and hot reload, on the service's own port. */
async function openSources(server: Server): Promise<App> {
  const { createServer } = await import('vite')
  const vite = await createServer({
    root,
    logLevel: 'warn',
    optimizeDeps: { entries: ['index.html'] },
    server: { middlewareMode: true, hmr: { server } },
  })
  // Compiles the first page's modules before the first request.
  await vite.warmupRequest('/src/main.ts')
  await vite.waitForRequestsIdle()
  return {
    answer: (request, response) => vite.middlewares(request, response),
    close: () => vite.close(),
  }
}
