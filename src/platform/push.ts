/** Push messages from the service. In a browser a WebSocket replaces the push service. */
import { onAppShow } from './appEvents'
import { keptId } from './keptId'
import { onNotificationClick, showNotification } from './notifications'

export interface PushMessage {
  content: string
  title?: string
  payload?: unknown
}

const firstPause = 1000
const longestPause = 60_000

const receivers = new Set<(message: PushMessage) => void>()
let address = ''
let socket: WebSocket | undefined
let pause = firstPause
let timer: ReturnType<typeof setTimeout> | undefined

export const push = {
  /** The id of this installation, by which the service finds it. */
  clientId: async () => keptId('pushClientId'),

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
      onAppShow(connectAnew)
      window.addEventListener('online', connectAnew)
    }
    address = url
    connectAnew()
  },
}

function connectAnew() {
  pause = firstPause
  open()
}

function open() {
  clearTimeout(timer)
  // No retry while hidden or offline: the app reconnects as soon as that ends.
  if (socket || !navigator.onLine || document.visibilityState === 'hidden') return
  try {
    socket = new WebSocket(`${address}?cid=${keptId('pushClientId')}`)
  } catch {
    // A bad push address must not keep the app from starting.
    return console.warn('push: this address cannot be connected to')
  }
  socket.onopen = () => (pause = firstPause)
  socket.onmessage = ({ data }) => receive(data)
  socket.onclose = () => {
    socket = undefined
    timer = setTimeout(open, pause)
    pause = Math.min(pause * 2, longestPause)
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
