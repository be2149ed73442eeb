import type { Server } from 'node:http'
import type { WebSocket } from 'ws'
import { acceptSockets } from './sockets'

export interface PushMessage {
  content: string
  title?: string
  /** The address of a page to open when the teacher taps the message. */
  payload?: unknown
}

/** The push service: every installation of the app holds a socket under its client id. */
export function createPushSocket(server: Server) {
  const phones = new Map<WebSocket, string>()
  const { close } = acceptSockets(server, ({ pathname, searchParams }) => {
    if (pathname !== '/push') return undefined
    return (phone) => {
      phones.set(phone, searchParams.get('cid') ?? '')
      phone.on('close', () => phones.delete(phone))
    }
  })

  return {
    push(cid: string, message: PushMessage) {
      for (const [phone, id] of phones) if (id === cid) phone.send(JSON.stringify(message))
    },
    close,
  }
}
