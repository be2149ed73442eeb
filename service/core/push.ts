import type { Server } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'

export interface PushMessage {
  content: string
  title?: string
  /** The address of a page to open when the teacher taps the message. */
  payload?: unknown
}

/** The push service: every installation of the app holds a socket under its client id. */
export function createPushSocket(server: Server) {
  const sockets = new WebSocketServer({ noServer: true })
  const phones = new Map<WebSocket, string>()

  server.on('upgrade', (request, socket, head) => {
    const url = new URL(request.url ?? '/', 'http://localhost')
    if (url.pathname !== '/push') return
    sockets.handleUpgrade(request, socket, head, (phone) => {
      phones.set(phone, url.searchParams.get('cid') ?? '')
      phone.on('close', () => phones.delete(phone))
      phone.on('error', () => phone.terminate())
    })
  })

  return {
    push(cid: string, message: PushMessage) {
      for (const [phone, id] of phones) if (id === cid) phone.send(JSON.stringify(message))
    },
    close: () => phones.forEach((_, phone) => phone.terminate()),
  }
}
