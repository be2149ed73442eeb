import { readFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { contentType } from './http/contentTypes'
import { cutToRange } from './http/range'
import { Reply, textReply } from './http/reply'

const folder = fileURLToPath(new URL('../content/', import.meta.url))

/** The CDN: pictures, fonts, templates and sounds. A missing bitmap falls back to its SVG. */
export async function readContent(path: string, request: IncomingMessage): Promise<Reply> {
  // Joined to the root first, so that no ".." leads out of the folder.
  const name = join('/', decodeURIComponent(path))
  for (const candidate of [name, name.replace(/\.(png|jpe?g|webp|gif)$/i, '.svg')]) {
    const bytes = await readFile(join(folder, candidate)).catch(() => undefined)
    if (!bytes) continue
    const headers = {
      'content-type': contentType(extname(candidate)),
      'cache-control': 'public, max-age=60',
    }
    return cutToRange(new Reply(bytes, headers), request.headers.range)
  }
  return textReply('Not found', 404)
}
