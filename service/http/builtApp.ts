/*
 * Reads each built file into memory once, with its headers and compressed copies ready, and
 * returns a function that answers requests from that store alone. A request passes three decisions
 * in turn: which file its path means, whether the browser already holds it, and which encoding it
 * accepts. The store is filled before the function is handed out, so later changes in the folder
 * don't show until it is read again.
 */
import { createHash } from 'node:crypto'
import { readdir, readFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { extname, join, relative, sep } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import { contentType } from './contentTypes'
import { Reply } from './reply'

interface BuiltFile {
  headers: Record<string, string>
  /** By content encoding; '' is the plain file. */
  bodies: Record<string, Buffer>
}

const compressible = /\.(html|js|css|svg|json|txt|ttf)$/
const brotli = promisify(brotliCompress)

/** The built app, compressed once and served from memory. */
export async function readBuiltApp(folder: string) {
  // A folder that cannot be read counts as empty, so the caller gets the advice to build thrown
  // below.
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
    // The app's own addresses have no extension and get the page: "/" and "/lessons/12" do, while
    // a missing "/assets/old.js" gives undefined and stays the caller's to answer.
    const file = files.get(path) ?? (extname(path) ? undefined : page)
    if (!file) return undefined
    if (request.headers['if-none-match'] === file.headers.etag) {
      return new Reply('', file.headers, 304)
    }
    const accepted = String(request.headers['accept-encoding'])
    // Brotli is preferred to gzip. A picture has neither copy, and a missing header becomes the
    // text "undefined", which names neither, so both cases get the plain bytes.
    const encoding = ['br', 'gzip'].find((name) => file.bodies[name] && accepted.includes(name))
    return encoding
      ? new Reply(file.bodies[encoding], { ...file.headers, 'content-encoding': encoding })
      : new Reply(file.bodies[''], file.headers)
  }
}

async function readBuiltFile(file: string, path: string): Promise<BuiltFile> {
  const plain = await readFile(file)
  const bodies: BuiltFile['bodies'] = { '': plain }
  if (compressible.test(path)) {
    bodies.gzip = await promisify(gzip)(plain)
    bodies.br = await brotli(plain, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } })
  }
  return {
    bodies,
    headers: {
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
