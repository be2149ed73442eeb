/**
 * The monitoring client: collects errors and sends them in small batches. It never throws, logs or
 * reports its own failures. Every batch passes through `withoutSecrets`.
 */
import { watch } from 'vue'
import { onAppHide } from './appEvents'
import { onRequestDone } from './http'
import { topRoute } from './pages/stack'
import { withoutSecrets } from './withoutSecrets'

export interface MonitorEvent {
  /** 'resource' is an API call or a file of the app, 'view' a page that was shown. */
  type: 'exception' | 'resource' | 'view'
  /** Milliseconds since the epoch. */
  time: number
  name: string
  message?: string
  stack?: string
  url?: string
  method?: string
  status?: number
  duration?: number
  success?: 0 | 1
}

export interface MonitorUser {
  name?: string
}

export interface MonitorBatch {
  environment: string
  version?: string
  user: MonitorUser
  events: MonitorEvent[]
}

export interface MonitorSettings {
  endpoint: string
  environment: string
  version?: string
  user?: MonitorUser
  collectors: { api?: boolean; scriptErrors?: boolean; pageViews?: boolean }
  /** Filters a batch before it is sent; undefined drops it. */
  beforeReport?: (batch: MonitorBatch) => MonitorBatch | undefined
}

const batchDelay = 2000
const queueLimit = 100
const textLimit = 2000

let settings: MonitorSettings | undefined
let user: MonitorUser = {}
let queue: MonitorEvent[] = []
let timer: ReturnType<typeof setTimeout> | undefined
let stopCollecting = () => {}

export const monitor = {
  init(chosen: MonitorSettings): void {
    stopCollecting()
    settings = chosen
    user = chosen.user ?? {}
    stopCollecting = collect(chosen.collectors)
    if (queue.length) sendSoon()
  },

  setUser(signedIn: MonitorUser): void {
    // The queued events belong to the previous user.
    if (signedIn.name !== user.name) flush()
    user = signedIn
  },

  sendException({ name, message, stack }: { name: string; message: string; stack?: string }): void {
    add({ type: 'exception', name, message, stack })
  },

  /** Sends a user's feedback at once. Resolves when it has arrived, and rejects otherwise. */
  async sendFeedback({ name, message }: { name: string; message: string }): Promise<void> {
    const body = bodyOf([{ type: 'exception', time: Date.now(), name, message }])
    const reply = body && (await fetch(settings!.endpoint, { method: 'POST', body }))
    if (!reply || !reply.ok) throw new Error('The feedback was not taken')
  },
}

function collect(collectors: MonitorSettings['collectors']): () => void {
  const stops = [onAppHide(flush), listen('online', flush)]
  if (collectors.api) {
    stops.push(
      onRequestDone(({ url, method, status, duration }) => {
        const success = status >= 200 && status < 300 ? 1 : 0
        add({ type: 'resource', name: 'api', url, method, status, duration, success })
      }),
    )
  }
  if (collectors.scriptErrors) {
    stops.push(
      listen('error', onError),
      listen('unhandledrejection', (event) =>
        addException((event as PromiseRejectionEvent).reason),
      ),
    )
  }
  if (collectors.pageViews) {
    stops.push(watch(topRoute, (route) => route && add({ type: 'view', name: route })))
  }
  return () => stops.forEach((stop) => stop())
}

function listen(name: string, handler: (event: Event) => void): () => void {
  // Only the capture phase sees pictures and scripts that fail to load.
  window.addEventListener(name, handler, true)
  return () => window.removeEventListener(name, handler, true)
}

function onError(event: Event) {
  if (event instanceof ErrorEvent) return addException(event.error ?? event.message)
  const element = event.target as { src?: string; href?: string; localName?: string }
  const url = element.src || element.href
  if (url) add({ type: 'resource', name: element.localName ?? '', url, success: 0 })
}

function addException(reason: unknown) {
  const error = (typeof reason === 'object' && reason) || {}
  const { name, message, stack, errMsg, msg } = error as Record<string, string | undefined>
  const text = message || errMsg || msg || (typeof reason === 'string' ? reason : 'unknown')
  add({ type: 'exception', name: name || 'Error', message: text, stack })
}

function add(event: Omit<MonitorEvent, 'time'>) {
  queue.push({
    ...event,
    time: Date.now(),
    message: event.message && String(event.message).slice(0, textLimit),
    stack: event.stack && String(event.stack).slice(0, textLimit),
  })
  if (queue.length > queueLimit) queue.shift()
  sendSoon()
}

function sendSoon() {
  timer ??= setTimeout(flush, batchDelay)
}

function flush() {
  clearTimeout(timer)
  timer = undefined
  // Without a network the reports wait in the queue.
  if (!settings || !queue.length || !navigator.onLine) return
  const events = queue
  queue = []
  try {
    const body = bodyOf(events)
    if (body) post(settings.endpoint, body)
  } catch {
    // Drop the batch silently: logging the failure would create another report.
  }
}

function bodyOf(events: MonitorEvent[]): Blob | undefined {
  const { environment, version, beforeReport } = settings!
  const all: MonitorBatch = { environment, version, user, events }
  const batch = beforeReport ? beforeReport(all) : all
  if (!batch?.events.length) return undefined
  // As JSON, a report to another host would first need that host's leave, with credentials.
  return new Blob([JSON.stringify(withoutSecrets(batch))], { type: 'text/plain' })
}

function post(endpoint: string, body: Blob) {
  if (navigator.sendBeacon?.(endpoint, body)) return
  // The batch is too large for a beacon; fetch works only while the app stays open.
  fetch(endpoint, { method: 'POST', body }).catch(() => {})
}
