/*
 * Writes a Reply to Node's response, either whole or broken off on purpose, with the same headers
 * both ways.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { Reply } from './reply'

export function send(response: ServerResponse, reply: Reply, request: IncomingMessage) {
  response.writeHead(reply.status, headersOf(reply))
  // A HEAD request still gets the content-length of the body left out here.
  response.end(request.method === 'HEAD' ? undefined : reply.body)
}

/** Drops the connection in the middle of the reply. */
export function sendHalf(response: ServerResponse, reply: Reply) {
  const bytes = Buffer.from(reply.body)
  response.writeHead(reply.status, headersOf(reply))
  // The headers announce the full length, so a client promised 10 bytes gets at most 5 and notices
  // the break.
  response.write(bytes.subarray(0, bytes.length / 2), () => response.destroy())
}

function headersOf({ body, headers, status }: Reply) {
  const hasBody = status !== 204 && status !== 304
  return hasBody ? { ...headers, 'content-length': String(Buffer.byteLength(body)) } : headers
}
