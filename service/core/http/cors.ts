import type { IncomingMessage } from 'node:http'
import type { HostName } from './hosts'
import { Reply } from './reply'

/** What the app sends to the hosts that it reads from. What the others have, it only shows. */
const allowed: Partial<Record<HostName, Record<string, string>>> = {
  api: {
    'access-control-allow-methods': 'GET, POST, PUT, DELETE',
    'access-control-allow-headers': 'content-type, token, x-client-source',
  },
  answerCards: {
    'access-control-allow-methods': 'GET, POST',
    'access-control-allow-headers': 'content-type, token',
  },
  storage: {
    'access-control-allow-methods': 'GET, POST, PUT',
    'access-control-allow-headers': 'content-type',
  },
}

/** The answer to a browser that asks before it sends a request to another host. */
export function preflightReply(request: IncomingMessage, host: HostName): Reply | undefined {
  const isPreflight = request.method === 'OPTIONS' && allowed[host]
  return isPreflight ? new Reply('', allowed[host]!, 204) : undefined
}

/**
 * Lets the page at `origin` read the reply. As with real storage services, a request that names no
 * origin, such as that of an `<img>`, gets no such header.
 */
export function withCors(request: IncomingMessage, host: HostName, reply: Reply, origin: string) {
  if (!allowed[host] || request.headers.origin !== origin) return reply
  const headers = { ...reply.headers, 'access-control-allow-origin': origin }
  return new Reply(reply.body, headers, reply.status)
}
