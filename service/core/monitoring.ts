import type { IncomingMessage } from 'node:http'
import { readBytes } from './http/body'
import { Reply, textReply } from './http/reply'
import type { State } from '@service/state'

const keptReports = 300
const largestReport = 1024 * 1024

export interface MonitoringReport {
  environment: string
  version?: string
  user: { name?: string }
  events: Array<{ type: string; name: string; message?: string; [field: string]: unknown }>
}

/** Takes in what the app reports about itself. The newest reports stay, for tests and developers. */
export async function takeReport(state: State, request: IncomingMessage): Promise<Reply> {
  try {
    const report = JSON.parse(String(await readBytes(request, largestReport)))
    if (!Array.isArray(report.events)) throw new Error('A report without events')
    state.monitoringReports.push(report)
  } catch {
    return textReply('Not a report', 400)
  }
  state.monitoringReports.splice(0, state.monitoringReports.length - keptReports)
  return new Reply('', {}, 204)
}
