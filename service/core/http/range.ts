/*
 * Answers a single byte range with a 206 slice of the reply, or with 416 when it starts past the
 * end; a header in any other form gets the whole body.
 */
import { Reply } from './reply'

/** Applies a Range header, which audio and video players need for seeking. */
export function cutToRange(file: Reply, range: string | undefined): Reply {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? []
  const headers = { ...file.headers, 'accept-ranges': 'bytes' }
  if (!from && !to) return new Reply(file.body, headers, file.status)

  const bytes = Buffer.from(file.body)
  const last = bytes.length - 1
  // Without a start, the number counts from the end: `bytes=-500` of 2000 bytes gives 1500-1999.
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to))
  const end = from && to ? Math.min(Number(to), last) : last
  if (start > end) return new Reply('', { 'content-range': `bytes */${bytes.length}` }, 416)
  const contentRange = `bytes ${start}-${end}/${bytes.length}`
  return new Reply(
    bytes.subarray(start, end + 1),
    { ...headers, 'content-range': contentRange },
    206,
  )
}
