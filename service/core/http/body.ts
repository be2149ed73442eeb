import type { IncomingMessage } from 'node:http'
import { Refusal } from './refusal'

const megabyte = 1024 * 1024
export const largestUpload = 200 * megabyte

export interface Body {
  /** The fields of a JSON body; empty for anything else. */
  body: Record<string, unknown>
  bytes: Buffer
  /** The fields and files of a multipart body. */
  form(): Promise<FormData>
}

export async function readBody(
  request: IncomingMessage,
  largestJson = 4 * megabyte,
): Promise<Body> {
  const contentType = request.headers['content-type'] ?? ''
  const isJson = contentType === '' || /json|text\/plain/.test(contentType)
  const bytes = await readBytes(request, isJson ? largestJson : largestUpload)

  return {
    body: isJson ? parseFields(bytes) : {},
    bytes,
    form: () =>
      new Response(new Uint8Array(bytes), { headers: { 'content-type': contentType } })
        .formData()
        .catch(() => {
          throw new Refusal(400, '上传内容无法识别')
        }),
  }
}

export async function readBytes(request: IncomingMessage, limit: number): Promise<Buffer> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    // An oversized body is still read to its end, or the client would not receive the reply.
    if (size <= limit) chunks.push(chunk)
  }
  if (size > limit) throw new Refusal(413, '上传内容过大')
  return Buffer.concat(chunks)
}

function parseFields(bytes: Buffer): Record<string, unknown> {
  if (bytes.length === 0) return {}
  try {
    const value: unknown = JSON.parse(bytes.toString('utf8'))
    if (value && typeof value === 'object') return value as Record<string, unknown>
  } catch {
    // Refused below, like any other body that is not an object.
  }
  throw new Refusal(400, '请求格式不正确')
}
