import { RequestError, type UploadSend } from '@/platform/http'
import { reportUploadFailure } from '@/utils/app/arms'

/** Around every upload: only a status from 200 to 299 is a success, and each failure is reported. */
export const uploadInterceptor =
  (send: UploadSend): UploadSend =>
  async (options) => {
    const started = Date.now()
    const reply = await send(options).catch((error) => {
      reportUploadFailure(options.url, started, error?.errMsg || 'uploadFile:fail')
      throw error
    })
    if (reply.status >= 200 && reply.status < 300) return reply

    const reason = `uploadFile:fail statusCode ${reply.status}`
    reportUploadFailure(options.url, started, `${reason} ${(reply.body ?? '').slice(0, 500)}`)
    throw Object.assign(new RequestError(reason), { statusCode: reply.status, data: reply.body })
  }
