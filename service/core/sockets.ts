import type { Server } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'

/** What to do with a new socket; 'refuse' for one that nobody serves. */
export type SocketAnswer = ((socket: WebSocket) => void) | 'refuse'

/** Accepts WebSockets on a server. `answer` gives nothing for an address that isn't its own. */
export function acceptSockets(server: Server, answer: (url: URL) => SocketAnswer | undefined) {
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
