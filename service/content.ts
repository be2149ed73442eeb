/*
 * Serves files from the content folder, trying the exact path first and then an SVG of the same
 * name, and answers 404 if neither can be read.
 */
import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { contentType } from './http/contentTypes'
import { Reply, textReply } from './http/reply'

const folder = fileURLToPath(new URL('./content/', import.meta.url))

/** Pictures, fonts, templates and sounds. A picture drawn as SVG stands in for its PNG. */
export async function readContent(path: string): Promise<Reply> {
  const drawn = path.replace(/\.(png|jpe?g|webp|gif)$/i, '.svg')
  for (const name of new Set([path, drawn])) {
    // Joining to '/' first resolves any '..' at the root: '../a.png' becomes '/a.png' inside the
    // folder.
    const bytes = await readFile(join(folder, join('/', name))).catch(() => undefined)
    if (bytes) {
      return new Reply(bytes, {
        'content-type': contentType(extname(name)),
        'cache-control': 'no-cache',
      })
    }
  }
  return textReply('Not found', 404)
}
