import { onAppShow } from './appEvents'

interface Options {
  /** Milliseconds before the next try. They double with each try, up to `maxRetryDelay`. */
  retryDelay: number
  maxRetryDelay?: number
  /**
   * When the phone wakes, a socket that has been silent for longer is replaced: it may be dead
   * without having closed.
   */
  maxSilence?: number
  /** At the first connection and at each later one. */
  onOpen: () => void
  onMessage: (message: unknown) => void
}

/**
 * Keeps one WebSocket with JSON messages open. A lost connection is opened again after a pause, or
 * at once when the phone wakes or is online again.
 */
export function keepConnected(address: string, options: Options) {
  const { retryDelay, maxRetryDelay = retryDelay, maxSilence = Infinity } = options
  let socket: WebSocket | undefined
  let pause = retryDelay
  let timer: ReturnType<typeof setTimeout> | undefined
  let heardAt = 0

  function open() {
    clearTimeout(timer)
    // No retry while hidden or offline: it follows as soon as that ends.
    if (socket || !navigator.onLine || document.visibilityState === 'hidden') return
    try {
      socket = new WebSocket(address)
    } catch {
      return console.warn('connection: this address cannot be connected to')
    }
    heardAt = Date.now()
    socket.onopen = () => {
      pause = retryDelay
      options.onOpen()
    }
    socket.onmessage = ({ data }) => {
      heardAt = Date.now()
      const message = parsed(data)
      if (message) options.onMessage(message)
    }
    socket.onclose = () => {
      socket = undefined
      timer = setTimeout(open, pause)
      pause = Math.min(pause * 2, maxRetryDelay)
    }
  }

  function drop() {
    // Its close event comes late, when there may be another socket.
    if (socket) socket.onopen = socket.onmessage = socket.onclose = null
    socket?.close()
    socket = undefined
  }

  function openNow() {
    pause = retryDelay
    if (Date.now() - heardAt > maxSilence) drop()
    open()
  }

  const stopWaking = onAppShow(openNow)
  window.addEventListener('online', openNow)
  open()

  return {
    /** Whether there was a connection to send it on. */
    send(message: object): boolean {
      if (socket?.readyState !== WebSocket.OPEN) return false
      socket.send(JSON.stringify(message))
      return true
    },
    close() {
      clearTimeout(timer)
      stopWaking()
      window.removeEventListener('online', openNow)
      drop()
    },
  }
}

function parsed(data: unknown): unknown {
  try {
    return JSON.parse(String(data))
  } catch {
    console.warn('connection: a message could not be read')
  }
}
