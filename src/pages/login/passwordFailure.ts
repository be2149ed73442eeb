import { failureCode, failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { realtimeLog } from '@/utils/realtimeLog'

/** Logs the service's answer and nothing of the request, which holds a password. */
export function reportPasswordFailure(error: unknown, call: string) {
  toast(failureMessage(error, '手机号或密码错误,请重新输入'))
  const answer = { code: failureCode(error), msg: failureMessage(error, '') }
  realtimeLog.error(JSON.stringify({ ...answer, error: `【login页面】${call}: 登录失败` }))
}
