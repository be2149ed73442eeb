import type { UserInfo } from '@/api/account/auth'
import { monitorEndpoint } from '@/config/settings'
import { monitor, type MonitorBatch, type MonitorEvent, type MonitorUser } from '@/platform/monitor'
import { appVersion } from '@/platform/runtime'
import { userInfoKey } from '@/utils/account/sessionKeys'

/** Sets up error monitoring. Called once, at start-up. */
export function initMonitoring() {
  monitor.init({
    endpoint: monitorEndpoint,
    environment: 'prod',
    version: appVersion().name || undefined,
    user: monitorUser(userInfoKey.get()),
    collectors: { api: true, scriptErrors: true, pageViews: true },
    beforeReport: keepReportableEvents,
  })
  forwardErrorLines()
}

/** Reports carry the id of the signed-in teacher, and nothing else about them. */
export function setMonitorUser(user?: UserInfo | null) {
  monitor.setUser(monitorUser(user))
}

const monitorUser = (user?: UserInfo | null): MonitorUser =>
  user?.id ? { name: String(user.id) } : {}

/** Only failures are reported. */
export function keepReportableEvents(batch: MonitorBatch): MonitorBatch | undefined {
  const events = batch.events.filter(isFailure)
  return events.length ? { ...batch, events } : undefined
}

const isFailure = ({ type, success }: MonitorEvent) =>
  type === 'exception' || (type === 'resource' && success === 0)

const repeatAfter = 10_000
const rememberedTexts = 100
const sentAt = new Map<string, number>()
let reporting = false

/** Reports every `console.error` call, and still writes it to the console. */
function forwardErrorLines() {
  const write = console.error
  console.error = (...values: unknown[]) => {
    // An error logged while reporting must not trigger another report.
    if (!reporting) {
      reporting = true
      try {
        reportErrorLine(values)
      } catch {
        // A failed report must not suppress the console output.
      }
      reporting = false
    }
    write.apply(console, values)
  }
}

function reportErrorLine(values: unknown[]) {
  const text = values.map(formatLogArg).filter(Boolean).join(' ').slice(0, 1000)
  const now = Date.now()
  if (!text || now - (sentAt.get(text) ?? -Infinity) <= repeatAfter) return
  if (sentAt.size > rememberedTexts) sentAt.clear()
  sentAt.set(text, now)
  const error = values.find((value) => value instanceof Error)
  monitor.sendException({ name: 'ConsoleError', message: text, stack: error?.stack })
}

export function formatLogArg(value: unknown): string {
  if (typeof value === 'string') return value
  if (value instanceof Error) return `${value.name}: ${value.message}`
  try {
    const { errMsg } = (value ?? {}) as { errMsg?: unknown }
    if (typeof errMsg === 'string') return errMsg
    return JSON.stringify(value)?.slice(0, 300) ?? String(value)
  } catch {
    return String(value)
  }
}

/** `started` in milliseconds since the epoch. */
export function reportUploadFailure(url: string, started: number, reason: string) {
  const message = `${url.split('?')[0]} 耗时${Date.now() - started}ms ${reason}`
  monitor.sendException({ name: 'UploadFileError', message })
}
