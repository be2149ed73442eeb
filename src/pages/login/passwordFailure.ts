import { failureCode, failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { realtimeLog } from '@/utils/app/realtimeLog'

/** Shows the failure and logs only the service's reply, because the request contains a password. */
export function reportPasswordFailure(error: unknown, call: string) {
  // A network error does not mean that the password was wrong.
  const isNetworkError = failureCode(error) === undefined
  toast(
    isNetworkError ? '网络不通，请稍后重试' : failureMessage(error, '手机号或密码错误,请重新输入'),
  )
  const reply = { code: failureCode(error), msg: failureMessage(error, '') }
  realtimeLog.error(JSON.stringify({ ...reply, error: `【login页面】${call}: 登录失败` }))
}
