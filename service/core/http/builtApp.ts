import { createHash } from 'node:crypto'
import { readdir, readFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { extname, join, relative, sep } from 'node:path'
import { brotliCompressSync, constants, gzipSync } from 'node:zlib'
import { contentType } from './contentTypes'
import { Reply } from './reply'

interface BuiltFile {
  path: string
  plain: Buffer
  headers: Record<string, string>
  /** By content encoding; compressed at the first request. */
  compressed: Record<string, Buffer>
}

const compressible = /\.(html|js|css|svg|json|txt|ttf)$/
/** Two per cent larger than at 9, and ten times faster. */
const quality = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }
const encodings: Record<string, (plain: Buffer) => Buffer> = {
  br: (plain) => brotliCompressSync(plain, quality),
  gzip: (plain) => gzipSync(plain),
}

/**
 * Any host of the app should send these. They keep injected code from running, other sites from
 * framing the signed-in app, and its addresses, which may hold a session, from being passed on.
 */
export const protection = {
  'content-security-policy':
    "script-src 'self' 'wasm-unsafe-eval'; object-src 'none'; base-uri 'none'; frame-ancestors 'self'",
  'referrer-policy': 'no-referrer',
}

/** The built app, served from memory. */
export async function readBuiltApp(folder: string) {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true }).catch(() => [])
  const files = new Map<string, BuiltFile>()
  await Promise.all(
    entries
      .filter((entry) => entry.isFile())
      .map(async (entry) => {
        const file = join(entry.parentPath, entry.name)
        const path = `/${relative(folder, file).split(sep).join('/')}`
        files.set(path, await readBuiltFile(file, path))
      }),
  )
  const page = files.get('/index.html')
  if (!page) throw new Error('There is no built app yet: run "npm run build" first')

  return (request: IncomingMessage): Reply | undefined => {
    const path = decodeURI(new URL(request.url ?? '/', 'http://localhost').pathname)
    const file = files.get(path) ?? (extname(path) ? undefined : page)
    if (!file) return undefined
    if (request.headers['if-none-match'] === file.headers.etag) {
      return new Reply('', file.headers, 304)
    }
    const accepted = String(request.headers['accept-encoding'])
    const encoding = Object.keys(encodings).find((name) => accepted.includes(name))
    if (!encoding || !compressible.test(file.path)) return new Reply(file.plain, file.headers)
    const body = (file.compressed[encoding] ??= encodings[encoding](file.plain))
    return new Reply(body, { ...file.headers, 'content-encoding': encoding })
  }
}

async function readBuiltFile(file: string, path: string): Promise<BuiltFile> {
  const plain = await readFile(file)
  return {
    path,
    plain,
    compressed: {},
    headers: {
      ...protection,
      'content-type': contentType(extname(path)),
      // The build puts a hash of the content into the names of its assets.
      'cache-control': path.startsWith('/assets/')
        ? 'public, max-age=31536000, immutable'
        : 'no-cache',
      etag: `"${createHash('sha256').update(plain).digest('base64url').slice(0, 16)}"`,
      vary: 'accept-encoding',
    },
  }
}
