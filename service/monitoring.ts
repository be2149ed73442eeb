import type { IncomingMessage } from 'node:http'
import { readBytes } from './http/body'
import { Reply, textReply } from './http/reply'
import type { State } from './state'

const keptReports = 300
const largestReport = 1024 * 1024

/** Takes in what the app reports about itself. The newest reports stay, for tests and developers. */
export async function takeReport(state: State, request: IncomingMessage): Promise<Reply> {
  const bytes = await readBytes(request, largestReport)
  try {
    state.monitoringReports.push(JSON.parse(bytes.toString('utf8')))
  } catch {
    return textReply('Not JSON', 400)
  }
  state.monitoringReports.splice(0, state.monitoringReports.length - keptReports)
  return new Reply('', {}, 204)
}
