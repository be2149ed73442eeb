import { RequestError } from '@/platform/http'

/** A failed call of the answer-card service. Its message is for the teacher. */
export class AnswerCardError extends Error {
  override name = 'AnswerCardError'
  /** The reply's own code, such as "DAILY_GRADING_QUOTA_EXHAUSTED". */
  code?: unknown
  /** Sent when today's count is used up. */
  quota?: unknown
  statusCode?: number
  response?: unknown
  /** The card may have arrived: there was no reply, or one that says neither. */
  mayHaveWorked = false

  /** The failures of the API have their text here. */
  get msg() {
    return this.message
  }
}

/** Whether a reply itself says that it is a failure, whatever its status. */
export const saysFailure = ({ success, code }: { success?: unknown; code?: unknown }) =>
  success === false || ![0, 200].includes(Number(code ?? 0))

/** The error for a reply that is a failure. */
export function refusal(statusCode: number, response: unknown): AnswerCardError {
  const { message, error, code, quota } = (response ?? {}) as Record<string, unknown>
  // With a status of success, the page's own text says more than the status.
  const text = message || error || (statusCode < 300 ? '' : `请求失败(${statusCode})`)
  return Object.assign(new AnswerCardError(String(text)), {
    code,
    quota,
    statusCode,
    response,
    mayHaveWorked:
      typeof response !== 'object' || (statusCode < 300 && !saysFailure(response ?? {})),
  })
}

/** For what `request` rejects with, whose own text is not for the teacher. */
export function noReply(error: unknown): never {
  if (!(error instanceof RequestError)) throw error
  const { mayHaveWorked } = error
  throw Object.assign(new AnswerCardError('网络请求失败'), { mayHaveWorked })
}
