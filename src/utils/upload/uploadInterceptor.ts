/*
 * Measures an upload and sorts its outcome: the reply, the sender's own error, or a new
 * `RequestError` made from the status.
 */
import { RequestError, type UploadSend } from '@/platform/http'
import { reportUploadFailure } from '@/utils/app/monitoring'

/** Wraps every upload: rejects on any status outside 200–299, and reports each failure. */
export const uploadInterceptor =
  (send: UploadSend): UploadSend =>
  async (options) => {
    const started = Date.now()
    // Covers only `send`, so the error thrown for a status below is not reported twice.
    const reply = await send(options).catch((error) => {
      reportUploadFailure(options.url, started, error?.errMsg || 'uploadFile:fail')
      throw error
    })
    if (reply.status >= 200 && reply.status < 300) return reply

    const reason = `uploadFile:fail statusCode ${reply.status}`
    reportUploadFailure(options.url, started, `${reason} ${(reply.body ?? '').slice(0, 500)}`)
    throw Object.assign(new RequestError(reason), { statusCode: reply.status, data: reply.body })
  }
