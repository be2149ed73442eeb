/** Push messages from the service. In a browser a WebSocket replaces the push service. */
import { onAppShow } from './appEvents'
import { pushClientId } from './deviceIds'
import { onNotificationClick, showNotification } from './notifications'

export interface PushMessage {
  content: string
  title?: string
  payload?: unknown
}

const minRetryDelay = 1000
const maxRetryDelay = 60_000

const receivers = new Set<(message: PushMessage) => void>()
let address = ''
let socket: WebSocket | undefined
let retryDelay = minRetryDelay
let timer: ReturnType<typeof setTimeout> | undefined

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
    if (!address) {
      onAppShow(reconnect)
      window.addEventListener('online', reconnect)
    }
    address = url
    reconnect()
  },
}

function reconnect() {
  retryDelay = minRetryDelay
  open()
}

function open() {
  clearTimeout(timer)
  // No retry while hidden or offline: the app reconnects as soon as that ends.
  if (socket || !navigator.onLine || document.visibilityState === 'hidden') return
  try {
    socket = new WebSocket(`${address}?cid=${pushClientId()}`)
  } catch {
    // A bad push address must not keep the app from starting.
    return console.warn('push: this address cannot be connected to')
  }
  socket.onopen = () => {
    retryDelay = minRetryDelay
    confirmConnection()
  }
  socket.onmessage = ({ data }) => receive(data)
  socket.onclose = () => {
    socket = undefined
    timer = setTimeout(open, retryDelay)
    retryDelay = Math.min(retryDelay * 2, maxRetryDelay)
  }
}

function receive(data: unknown) {
  let message: PushMessage
  try {
    message = JSON.parse(String(data))
  } catch {
    return console.warn('push: a message could not be read')
  }
  for (const receiver of receivers) receiver(message)
}
