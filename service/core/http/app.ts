import { execFile } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { readBuiltApp } from './builtApp'
import { textReply } from './reply'
import { send } from './send'

/** Serves the app's files: every request that is not for the service. */
export interface App {
  answer(request: IncomingMessage, response: ServerResponse): void
  close(): Promise<void>
}

const root = fileURLToPath(new URL('../../..', import.meta.url))

/** With `settings`, such as VITE_API_HOST, the app is built anew instead of taken from dist/. */
export async function openApp(
  kind: 'development' | 'built' | 'none',
  server: Server,
  settings?: Record<string, string>,
): Promise<App> {
  if (kind === 'development') return openSources(server, settings)
  const read = kind === 'built' ? await (settings ? build(settings) : readDist()) : undefined
  return {
    answer: (request, response) =>
      send(response, read?.(request) ?? textReply('Not found', 404), request),
    close: async () => {},
  }
}

/** The servers of one process, one for each test, share it and what it has compressed. */
let dist: ReturnType<typeof readBuiltApp> | undefined
const readDist = () => (dist ??= readBuiltApp(join(root, 'dist')))

async function build(settings: Record<string, string>) {
  const folder = await mkdtemp(join(tmpdir(), 'gradwyn-'))
  try {
    const vite = join(root, 'node_modules/vite/bin/vite.js')
    // A process of its own, because Vite builds another app where NODE_ENV is "test".
    const env = { ...process.env, ...settings, NODE_ENV: 'production' }
    // Vite keeps two builds out of one folder; each of these has its own.
    const options = ['--outDir', folder, '--emptyOutDir', '--bypass-lock', '--logLevel', 'error']
    await promisify(execFile)(process.execPath, [vite, 'build', ...options], { cwd: root, env })
    return await readBuiltApp(folder)
  } finally {
    await rm(folder, { recursive: true })
  }
}

/** Serves the sources with Vite and hot reload, on the app's own port. */
async function openSources(server: Server, settings?: Record<string, string>): Promise<App> {
  const { createServer } = await import('vite')
  // Vite reads them from there, as if they had been set for `npm start`.
  Object.assign(process.env, settings)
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
