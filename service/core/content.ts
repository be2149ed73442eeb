import { readFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { contentType } from './http/contentTypes'
import { cutToRange } from './http/range'
import { Reply, textReply } from './http/reply'

const folder = fileURLToPath(new URL('../content/', import.meta.url))

/**
 * The content host. It has the files that the app names (src/config/contentFiles.ts), at exactly
 * those paths, in inReplies/ those that this service names, and in html/ the vendor's web tools.
 * `a.png.svg` is sent as `a.png`.
 */
export async function readContent(path: string, request: IncomingMessage): Promise<Reply> {
  const { file, bytes } = await readContentFile(decodeURIComponent(path))
  if (!bytes) return textReply('Not found', 404)
  const headers = {
    'content-type': contentType(extname(file)),
    'cache-control': 'public, max-age=60',
  }
  return cutToRange(new Reply(bytes, headers), request.headers.range)
}

export async function readContentFile(path: string) {
  // Joined to the root first, so that no ".." leads out of the folder.
  const name = join('/', path)
  const isBitmap = /\.(png|jpg)$/.test(name)
  const file = isBitmap ? `${name}.svg` : name
  return { file, bytes: await readFile(join(folder, file)).catch(() => undefined) }
}
