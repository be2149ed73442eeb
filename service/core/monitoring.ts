/*
 * Parses a request body as JSON, appends it to a list held in the state and replies 204. Only
 * `events` is checked, so other fields of a stored report may be missing.
 */
import type { IncomingMessage } from 'node:http'
import { readBytes } from './http/body'
import { Reply, textReply } from './http/reply'
import { defineValue, type State } from './state'

const maxReports = 300
const largestReport = 1024 * 1024

export interface MonitoringReport {
  environment: string
  version?: string
  user: { name?: string }
  events: Array<{ type: string; name: string; message?: string; [field: string]: unknown }>
}

/** The latest last. */
export const monitoringReports = defineValue((): MonitoringReport[] => [])

/** Stores the app's error reports. Only the newest are kept, for tests and developers. */
export async function receiveReport(state: State, request: IncomingMessage): Promise<Reply> {
  const reports = monitoringReports(state)
  try {
    // An oversized body throws here too, and so ends in the same 400 as broken JSON.
    const report = JSON.parse(String(await readBytes(request, largestReport)))
    if (!Array.isArray(report.events)) throw new Error('A report without events')
    reports.push(report)
  } catch {
    return textReply('Not a report', 400)
  }
  // With 301 reports this drops the oldest; below 300 the count is negative, which splice takes as
  // zero.
  reports.splice(0, reports.length - maxReports)
  return new Reply('', {}, 204)
}
