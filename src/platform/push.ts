/** Push messages from the service. In a browser a WebSocket replaces the push service. */
import { keepConnected } from './connection'
import { pushClientId } from './deviceIds'
import { onNotificationClick, showNotification } from './notifications'

export interface PushMessage {
  content: string
  title?: string
  payload?: unknown
}

const receivers = new Set<(message: PushMessage) => void>()

let confirmConnection: () => void
const firstConnection = new Promise<void>((done) => (confirmConnection = done))

export const push = {
  /**
   * The id of this installation, by which the service finds it. Pending until the push service has
   * accepted it: elsewhere it means nothing.
   */
  clientId: () => firstConnection.then(pushClientId),

  onReceive(handler: (message: PushMessage) => void): () => void {
    receivers.add(handler)
    return () => receivers.delete(handler)
  },

  /** The teacher has tapped a notification. */
  onClick: onNotificationClick,

  /** Shows a notification within the app. */
  notify(content: string, payload: unknown, title: string): void {
    showNotification(title, content, payload)
  },

  connect(url: string): void {
    keepConnected(`${url}?cid=${pushClientId()}`, {
      retryDelay: 1000,
      maxRetryDelay: 60_000,
      onOpen: confirmConnection,
      onMessage(message) {
        for (const receiver of receivers) receiver(message as PushMessage)
      },
    })
  },
}
