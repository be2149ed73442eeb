import { failureCode, failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { realtimeLog } from '@/utils/app/realtimeLog'

/** Logs the service's answer and nothing of the request, which holds a password. */
export function reportPasswordFailure(error: unknown, call: string) {
  // Without an answer of the service nobody has called the password wrong.
  const unanswered = failureCode(error) === undefined
  toast(unanswered ? '网络不通，请稍后重试' : failureMessage(error, '手机号或密码错误,请重新输入'))
  const answer = { code: failureCode(error), msg: failureMessage(error, '') }
  realtimeLog.error(JSON.stringify({ ...answer, error: `【login页面】${call}: 登录失败` }))
}
