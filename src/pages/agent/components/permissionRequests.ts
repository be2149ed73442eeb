import { requestMicrophone } from './microphone'

interface PermissionRequest {
  type: 'GDW_REQUEST_PERMISSION'
  /** Chosen by the tool; the answers carry it back. */
  requestId: string
  name?: string
}

type Answer = (answer: object) => unknown

/** Answers a tool's requests for a permission, each twice: when it has arrived, and with its result. */
export function answerPermissionRequests(messages: unknown[], answer: Answer): void {
  for (const message of messages.map(parsed)) {
    if (!message) continue
    if (isRequest(message)) void answerRequest(message, answer)
    else console.warn('[AgentHtml] 未处理的消息', message)
  }
}

/** A message comes as a record or as its JSON text. */
function parsed(message: unknown): unknown {
  if (typeof message !== 'string') return message
  try {
    return JSON.parse(message)
  } catch {
    return undefined
  }
}

const isRequest = (message: unknown): message is PermissionRequest =>
  (message as PermissionRequest).type === 'GDW_REQUEST_PERMISSION'

async function answerRequest({ requestId, name }: PermissionRequest, answer: Answer) {
  if (!String(requestId ?? '')) return
  answer({ requestId, phase: 'accepted' })
  const result =
    name === 'microphone' ? await requestMicrophone() : { granted: false, status: 'unsupported' }
  answer({ requestId, phase: 'result', ...result })
}
