import type { Server } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Context } from './service'

/** What to do with a new socket; 'refuse' for one that nobody serves. */
type Answer = ((socket: WebSocket) => void) | 'refuse'

/** Accepts WebSockets on a server. `answer` gives nothing for an address that isn't its own. */
export function acceptSockets(server: Server, answer: (url: URL) => Answer | undefined) {
  const accepted = new WebSocketServer({ noServer: true })

  server.on('upgrade', (request, stream, head) => {
    const found = answer(new URL(request.url ?? '/', 'http://localhost'))
    if (found === 'refuse') return stream.destroy()
    if (!found) return
    accepted.handleUpgrade(request, stream, head, (socket) => {
      socket.on('error', () => socket.terminate())
      found(socket)
    })
  })

  return { close: () => accepted.clients.forEach((socket) => socket.terminate()) }
}

/** A socket of the API, which anyone may open who knows the id. */
export interface SocketRoute {
  /** Such as '/model/:id'. */
  path: `/${string}/:id`
  connect(context: Context, id: string, socket: WebSocket): void
}

/** Finds what an area does with a socket at this path of the API. */
export const createSocketRouter =
  (routes: SocketRoute[], context: Context) =>
  (path: string): Answer => {
    for (const route of routes) {
      const start = route.path.replace(':id', '')
      const id = path.startsWith(start) && decodeURIComponent(path.slice(start.length))
      if (id) return (socket) => route.connect(context, id, socket)
    }
    return 'refuse'
  }
